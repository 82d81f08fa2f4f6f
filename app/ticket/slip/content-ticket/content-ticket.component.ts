import { afterNextRender, Component, ElementRef, inject, Injector, output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { AuthStateService } from '../../../platform/base/session/auth-state.service';
import { IntegrationFacade } from '../../../platform/start-up/integration-facade';
import { FIXED, POOL } from '../../../platform/ticket/bet-slip';
import type { BetSlipMatch, BetSlipSystem } from '../../../platform/ticket/bet-slip';
import { TicketSystemService } from '../../../platform/ticket/ticket-system.service';
import { TicketService } from '../../../platform/ticket/ticket.service';
import { KioskHandlerService } from '../../../shared/kiosk/kiosk-handler.service';
import { LoginHandlerService } from '../../../shared/player/login-handler.service';
import { firstRows } from '../../../shared/scrolling/first-rows';
import { TicketHandlerService } from '../../handler/ticket-handler.service';
import { TicketMatchComponent } from '../ticket-match/ticket-match.component';
import { TransitionGroupItemDirective } from '../transition-group/transition-group-item.directive';
import { TransitionGroupComponent } from '../transition-group/transition-group.component';
import { SystemButtonsComponent } from './system-buttons.component';
import { SystemHitsComponent } from './system-hits.component';

/** What scrolls the picks: a part of the column on the desktop, the page on the phone. On an upright terminal, nothing. */
const scrollerOf = (list: Element): Element | null | undefined =>
  list.closest('.room') ??
  list.closest('ion-content')?.shadowRoot?.querySelector('[part="scroll"]');

/** Its place in the page, however that is scrolled, and without the way that it may still travel. */
const topOf = (part: Element | null): number =>
  part instanceof HTMLElement ? part.offsetTop + topOf(part.offsetParent) : 0;

const removeButtons = '.ticket-tip .icon-btn';
/** They fill the screen of a phone. */
const matchesPerFrame = 8;

/** The middle part of the open ticket: its matches in their groups. */
@Component({
  selector: 'tq-content-ticket',
  templateUrl: './content-ticket.component.html',
  styleUrls: ['./choice-buttons.css', './content-ticket.component.css'],
  imports: [
    SystemButtonsComponent,
    SystemHitsComponent,
    TicketMatchComponent,
    TransitionGroupComponent,
    TransitionGroupItemDirective,
    TranslatePipe,
  ],
  host: { '(click)': 'leadOn($event)' },
})
export class ContentTicketComponent {
  private readonly ticketSystemService = inject(TicketSystemService);
  private readonly loginHandlerService = inject(LoginHandlerService);
  private readonly injector = inject(Injector);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly ticketService = inject(TicketService);
  protected readonly authStateService = inject(AuthStateService);

  /**
   * Emits when the last pick was removed by keyboard. Its button had the focus, which
   * now needs another place.
   */
  readonly focusLeft = output();

  protected readonly slip = this.ticketService.getTicket();
  protected readonly integration = inject(IntegrationFacade).integrationSnapshot();
  protected readonly isKiosk = inject(KioskHandlerService).isKioskMode();
  protected readonly fixed = FIXED;
  protected readonly pool = POOL;
  /** A long slip opens with its first matches. The others follow in the next frames. */
  private readonly matchesAtOpening = this.slip.getMatchesAsArray().length;
  private readonly drawnMatches = firstRows(this.matchesAtOpening, matchesPerFrame);

  /** Ends the height that `keepPlace` gives the list. */
  private readonly letGo = (): void => void (this.element.style.minHeight = '');

  constructor() {
    inject(TicketHandlerService)
      .getPlaySystemObservable()
      .pipe(takeUntilDestroyed())
      .subscribe((on) => this.ticketService.toggleSystem(on));
  }

  /** The groups of a system open one after the other, as if the slip were one list. */
  protected matchesOf({ id, getMatchesAsArray }: BetSlipSystem): BetSlipMatch[] {
    const matches = this.ticketSystemService.getSortedTicketMatchesAsArray(getMatchesAsArray());
    if (this.drawnMatches() >= this.matchesAtOpening) return matches;
    const place = this.slip.getMatchesAsArray().findIndex(({ systemId }) => systemId === id);
    return matches.slice(0, Math.max(0, this.drawnMatches() - place));
  }

  /** After a pick has been removed, the player can remove the next one at the same place, or with the same key. */
  protected leadOn(press: MouseEvent): void {
    const button = (press.target as Element).closest('button');
    if (!button) return;
    if (press.detail === 0) this.keepFocus(button);
    else if (button.matches(removeButtons)) this.keepPlace(button, press as PointerEvent);
  }

  /**
   * Whoever removes several picks presses where the first "x" was, so the next one is scrolled there. For that, the list
   * stays as high as it takes until the mouse leaves it, or the finger scrolls it.
   */
  private keepPlace(button: HTMLElement, { pointerType }: PointerEvent): void {
    const scroller = scrollerOf(this.element);
    if (!scroller) return;
    const place = this.findAll(removeButtons).indexOf(button);
    const distance = scroller.scrollTop - topOf(button);
    const height = this.element.offsetHeight;
    const scroll = () => {
      const heir = this.heirOf(place);
      const scrollTop = heir ? topOf(heir) + distance : 0;
      if (scrollTop <= 0) return this.letGo();
      const free = scroller.scrollHeight - this.element.offsetHeight;
      const needed = scrollTop + scroller.clientHeight - free;
      this.element.style.minHeight = `${Math.max(height, needed)}px`;
      const end = pointerType === 'touch' ? 'touchmove' : 'mouseleave';
      this.element.addEventListener(end, this.letGo, { once: true, passive: true });
      scroller.scrollTop = scrollTop;
    };
    afterNextRender(scroll, { injector: this.injector });
  }

  /** The remove button that comes after one that has gone. */
  private heirOf(place: number): HTMLElement | undefined {
    const left = this.findAll(removeButtons);
    return left[Math.min(place, left.length - 1)];
  }

  /**
   * A match that is moved or removed by keyboard takes the focused button with it, so the focus
   * moves to another button.
   */
  private keepFocus(button: HTMLElement): void {
    const matchId = button
      .closest('[tq-transition-group-item]')
      ?.querySelector('tq-ticket-match')?.id;
    if (!matchId) return;
    const place = this.findAll(removeButtons).indexOf(button);
    const focusHeir = () => {
      if (document.activeElement !== document.body) return;
      // Only after a removal does another remove button get the focus. After "accept", a second key
      // press would remove a pick.
      const heir = button.matches('.choice')
        ? this.findAll(`[id="${matchId}"]`)
            .at(0)
            ?.parentElement?.querySelector<HTMLElement>('.selected')
        : this.heirOf(place);
      if (heir) heir.focus();
      else this.focusLeft.emit();
    };
    afterNextRender(focusHeir, { injector: this.injector });
  }

  private findAll(selector: string): HTMLElement[] {
    return [...this.element.querySelectorAll<HTMLElement>(selector)];
  }

  protected openLogin(): void {
    void this.loginHandlerService.logInToGoOn();
  }
}
