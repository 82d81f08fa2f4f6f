import {
  afterNextRender,
  Component,
  ElementRef,
  inject,
  Injector,
  output,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { AuthStateService } from '../../../platform/base/session/auth-state.service';
import { IntegrationFacade } from '../../../platform/start-up/integration-facade';
import { FIXED, POOL } from '../../../platform/ticket/bet-slip';
import type { BetSlipMatch, BetSlipSystem } from '../../../platform/ticket/bet-slip';
import { TicketService } from '../../../platform/ticket/ticket.service';
import { isByKeyboard } from '../../../shared/events/is-by-keyboard';
import { KioskHandlerService } from '../../../shared/kiosk/kiosk-handler.service';
import { LoginHandlerService } from '../../../shared/player/login-handler.service';
import { firstRows } from '../../../shared/scrolling/first-rows';
import { TicketHandlerService } from '../../handler/ticket-handler.service';
import { TicketMatchComponent } from '../ticket-match/ticket-match.component';
import { TransitionGroupItemDirective } from '../transition-group/transition-group-item.directive';
import { TransitionGroupComponent } from '../transition-group/transition-group.component';
import { KeptPlaceDirective, removeButtonAt, removeButtonsIn } from './kept-place.directive';
import { SystemButtonsComponent } from './system-buttons.component';
import { SystemHitsComponent } from './system-hits.component';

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
  hostDirectives: [{ directive: KeptPlaceDirective, inputs: ['scroller'] }],
  host: { '(click)': 'keepFocus($event)' },
})
export class ContentTicketComponent {
  private readonly loginHandlerService = inject(LoginHandlerService);
  private readonly injector = inject(Injector);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly ticketService = inject(TicketService);
  protected readonly authStateService = inject(AuthStateService);

  /**
   * Emits when a button that was pressed by keyboard has gone, and no other one should get its focus: after the last
   * pick, and after an accepted odd.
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
  private readonly hits = viewChild<unknown, ElementRef<HTMLElement>>(SystemHitsComponent, {
    read: ElementRef,
  });

  constructor() {
    inject(TicketHandlerService)
      .getPlaySystemObservable()
      .pipe(takeUntilDestroyed())
      .subscribe((on) => {
        this.ticketService.toggleSystem(on);
        // They may come out of sight, below a tracker or in a low window.
        const showHits = () => this.hits()?.nativeElement.scrollIntoView({ block: 'nearest' });
        afterNextRender(showHits, { injector: this.injector });
      });
  }

  /** The groups of a system open one after the other, as if the slip were one list. */
  protected matchesOf({ id, getMatchesAsArray }: BetSlipSystem): readonly BetSlipMatch[] {
    const matches = getMatchesAsArray();
    if (this.drawnMatches() >= this.matchesAtOpening) return matches;
    const place = this.slip.getMatchesAsArray().findIndex(({ systemId }) => systemId === id);
    return matches.slice(0, Math.max(0, this.drawnMatches() - place));
  }

  /**
   * A match that is moved or removed by keyboard takes the focused button with it, so the focus
   * moves to another button.
   */
  protected keepFocus(press: MouseEvent): void {
    const button = (press.target as Element).closest('button');
    if (!button || !isByKeyboard(press)) return;
    const matchId = button
      .closest('[tq-transition-group-item]')
      ?.querySelector('tq-ticket-match')?.id;
    if (!matchId) return;
    const number = removeButtonsIn(this.element).indexOf(button);
    const focusHeir = () => {
      if (document.activeElement !== document.body) return;
      // Only after a removal does another remove button get the focus. After "accept", a second key
      // press would remove a pick.
      const heir = button.matches('.choice')
        ? this.element
            .querySelector(`[id="${matchId}"]`)
            ?.parentElement?.querySelector<HTMLElement>('.selected')
        : removeButtonAt(this.element, number);
      if (heir) heir.focus();
      else this.focusLeft.emit();
    };
    afterNextRender(focusHeir, { injector: this.injector });
  }

  protected openLogin(): void {
    void this.loginHandlerService.logInToGoOn();
  }
}
