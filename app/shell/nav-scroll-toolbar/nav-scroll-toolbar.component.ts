import { NgComponentOutlet } from '@angular/common';
import { Component, computed, ElementRef, inject, output, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { distinctUntilChanged, filter, fromEvent, map, skip, startWith, timer } from 'rxjs';
import { LiveOfferHelperService } from '../../live/state/live-offer-helper.service';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import { LobbyService } from '../../platform/casino/lobby.service';
import { ToolbarItem } from '../../platform/start-up/toolbar-item';
import { ToolbarService } from '../../platform/start-up/toolbar.service';
import { takeOverClick } from '../../shared/links/take-over-click';
import { AppNavigationRoutes } from '../../shared/routes/app-navigation-routes';
import { HorizontalScrollDirective } from '../../shared/scrolling/horizontal-scroll.directive';
import { HeaderPartsService } from '../nav-top/header-parts.service';
import { HoverClassDirective } from './hover-class.directive';
import { SlotNavigationService } from './slot-navigation.service';
import { SlotViewService } from './slot-view.service';
import { getSelectedSlot } from './toolbar-slots';

/** When the page is scrolled further than this, the strip of icons makes room for it. */
const stickyFromPx = 50;

/** The main sections: links in the desktop's header, a strip of icons under the phone's. */
@Component({
  selector: 'tq-nav-scroll-toolbar',
  templateUrl: './nav-scroll-toolbar.component.html',
  styleUrl: './nav-scroll-toolbar.component.css',
  imports: [HorizontalScrollDirective, HoverClassDirective, NgComponentOutlet, TranslatePipe],
})
export class NavScrollToolbarComponent {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly slotNavigationService = inject(SlotNavigationService);
  protected readonly slotViewService = inject(SlotViewService);
  protected readonly viewTypeService = inject(ViewTypeService);
  protected readonly parts = inject(HeaderPartsService).parts;
  protected readonly authStateService = inject(AuthStateService);

  readonly onStickyChange = output<boolean>();

  private readonly configuration = toSignal(inject(ToolbarService).getToolbarConfiguration());
  private readonly lobbies = toSignal(inject(LobbyService).getILobbiesInfo());
  /** The slots of lobbies are shown with the others, unless the operator's list of lobbies does not come. */
  private readonly isLate = toSignal(timer(3000));
  private readonly captions = inject(TranslateService).translate([
    'header.bets',
    'footer.main_menu_live',
  ]);

  protected readonly toolbarConfig = computed(() => {
    const lobbies = this.lobbies();
    const isReady = lobbies !== undefined || this.isLate() !== undefined;
    const configured = (isReady ? (this.configuration() ?? []) : [])
      .filter((slot) => this.slotViewService.displaySlot(slot, lobbies))
      .map((slot) => this.slotViewService.withPath(slot, lobbies));
    return [...this.defaultToolbarItems(), ...configured];
  });

  protected readonly liveOfferMatches = toSignal(
    inject(LiveOfferHelperService).getLiveMatchesCountAsObs(),
  );
  protected readonly isSticky = signal(false);
  protected readonly selectedSlot = computed(() =>
    getSelectedSlot(this.toolbarConfig(), this.slotViewService.markedPage()),
  );

  constructor() {
    fromEvent<CustomEvent<{ scrollTop: number }>>(window, 'ionScroll')
      .pipe(
        // Pages below this one in the stack also scroll, for example back to their top.
        filter(({ target }) => Boolean(this.host.closest('.ion-page')?.contains(target as Node))),
        map(({ detail }) => detail.scrollTop > stickyFromPx),
        startWith(false),
        distinctUntilChanged(),
        skip(1),
        takeUntilDestroyed(),
      )
      .subscribe((isSticky) => {
        this.isSticky.set(isSticky);
        this.onStickyChange.emit(isSticky);
      });
  }

  protected isLive({ url }: ToolbarItem): boolean {
    return url === AppNavigationRoutes.LIVE_OFFER;
  }

  /** The header has no room for the long names of promotion pages. */
  protected getDisplayCaption({ caption }: ToolbarItem): string {
    return /promo/i.test(caption) ? 'Promo' : caption;
  }

  protected goToRoute(slot: ToolbarItem, event: MouseEvent): void {
    if (takeOverClick(event)) this.slotNavigationService.goToRoute(slot);
  }

  private defaultToolbarItems(): ToolbarItem[] {
    const captions = this.captions() as Record<string, string>;
    const slot = (caption: string, iconId: string, url: string): ToolbarItem => ({
      type: 'DEFAULT',
      caption: captions[caption],
      iconId,
      url,
      params: null,
    });
    return [
      slot('header.bets', 'icon-offer', AppNavigationRoutes.OFFER),
      slot('footer.main_menu_live', 'icon-live', AppNavigationRoutes.LIVE_OFFER),
    ];
  }
}
