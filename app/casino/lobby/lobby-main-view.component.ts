/*
 * Combines the address of the route with the operator's list of lobbies into one place, and lets
 * its implementation name decide which kind of lobby is drawn. While either source is silent, a
 * waiting view stands there. Once the list is known and lacks the lobby, a notice with a link home
 * takes precedence over everything else. The page also returns to its top when the place changes
 * or when `LobbyHandlerService` asks for it.
 */
import { Component, computed, effect, inject, untracked, viewChild } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { combineLatest } from 'rxjs';
import type { LobbyImplementation } from '../../platform/casino/lobby-info';
import { LobbyService } from '../../platform/casino/lobby.service';
import { BreadcrumbsService } from '../../shared/breadcrumbs/breadcrumbs.service';
import { NamedPlaceComponent } from '../../shared/named-place.component';
import { PageFrameComponent } from '../../shared/page-base/page-frame.component';
import { LobbyHandlerService, readLobbyState } from '../state/lobby-handler.service';
import { lobbyRules } from './lobby-rules';
import { LobbyWaitComponent } from './lobby-wait.component';
import { LobbyComponent } from './lobby.component';

/** The page of a casino lobby. It shows the lobby and the room that its address names. */
@Component({
  selector: 'tq-lobby-main-view',
  template: `
    <tq-page-frame>
      <tq-lobby-main>
        @if (isMissing()) {
          <div class="empty" role="alert">
            <i class="icon-CASINO_SLOT" aria-hidden="true"></i>
            <p>{{ 'casino.no_lobby' | translate }}</p>
            <a
              class="btn btn--quiet"
              [href]="breadcrumbsService.generateHomePageLinkBC()"
              (click)="breadcrumbsService.openHomePageFromBreadcrumbs($event)"
              >{{ 'menu.home' | translate }}</a
            >
          </div>
        } @else if (place(); as place) {
          @switch (place.implementationName) {
            @case ('classic') {
              <tq-lobby-classic [place]="place" />
            }
            @case ('live') {
              <tq-lobby-live [place]="place" />
            }
            @case ('virtual') {
              <tq-lobby-virtual [place]="place" />
            }
            @default {
              <tq-lobby-base [place]="place" />
            }
          }
        } @else {
          <tq-lobby-wait [rules]="rules" [above]="['banner', 'bar']" />
        }
      </tq-lobby-main>
    </tq-page-frame>
  `,
  styleUrl: './lobby-main-view.component.css',
  imports: [
    LobbyComponent,
    LobbyWaitComponent,
    NamedPlaceComponent,
    PageFrameComponent,
    TranslatePipe,
  ],
})
export class LobbyMainViewComponent {
  private readonly route = inject(ActivatedRoute);
  protected readonly breadcrumbsService = inject(BreadcrumbsService);

  /**
   * Taken once from the snapshot, because the waiting view needs rules before any place is known.
   * The cast checks nothing: a route whose name is not a key of `lobbyRules` gives undefined here.
   */
  protected readonly rules =
    lobbyRules[this.route.snapshot.data['implementationName'] as LobbyImplementation];
  private readonly lobbies = toSignal(inject(LobbyService).getILobbiesInfo());
  /**
   * Undefined until all three parts have emitted, since `combineLatest` holds back until then.
   */
  private readonly address = toSignal(
    combineLatest({
      data: this.route.data,
      paramMap: this.route.paramMap,
      queryParamMap: this.route.queryParamMap,
    }),
  );
  protected readonly place = computed(
    () => {
      // Reading both signals first makes the result depend on both, even when the address is still
      // undefined.
      const [address, lobbies] = [this.address(), this.lobbies()];
      return address && lobbies && readLobbyState(address, lobbies);
    },
    // A new record would draw the same games again.
    { equal: (one, other) => JSON.stringify(one) === JSON.stringify(other) },
  );
  /** The operator has no such lobby, or not any more. */
  protected readonly isMissing = computed(() => {
    // An undefined list means that no answer has come yet, which must not be taken for a missing
    // lobby, or the notice would flash up at each start.
    const lobbies = this.lobbies();
    return lobbies !== undefined && !lobbies.has(this.place()?.lobbyCode ?? '');
  });
  private readonly frame = viewChild(PageFrameComponent);

  constructor() {
    // `place` is read only to make the effect run again. Its comparison by content matters here
    // too: an equal place that was merely rebuilt does not throw the player back to the top.
    // Without `untracked`, the arrival of the frame would also count as a reason to scroll.
    effect(() => {
      this.place();
      untracked(() => this.frame()?.scrollToTop());
    });
    // Covers requests that leave the place unchanged, which the effect above cannot notice. The
    // subscription ends with the page.
    inject(LobbyHandlerService)
      .getScrollPageToTopObs()
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.frame()?.scrollToTop());
  }
}
