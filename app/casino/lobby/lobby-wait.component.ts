import { Component, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { map, startWith, Subject, switchMap, timer } from 'rxjs';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { LobbyService } from '../../platform/casino/lobby.service';
import { NotLoadedComponent } from '../../shared/not-loaded/not-loaded.component';
import type { LobbyRules } from './lobby-rules';

const patienceMs = 10_000;

/** Banner and room bar of the lobby, and lines such as that of a jackpot. */
export type WaitingShape = 'banner' | 'bar' | 'line';

/**
 * Keeps the place of a lobby, or of its home rooms, that the operator has not sent yet. The client goes on asking by
 * itself, but a player who waits for long reads why, and can have it asked for at once.
 */
@Component({
  selector: 'tq-lobby-wait',
  template: `
    @if (isLate()) {
      <tq-not-loaded text="casino.lobby_not_loaded" (tryAgain)="askAgain()" />
    } @else {
      <div
        role="status"
        [class]="rules().waiting"
        [attr.aria-label]="'global.please_wait' | translate"
      >
        @for (shape of above(); track $index) {
          <div class="skeleton" [class]="shape"></div>
        }
        @for (strip of [1, 2, 3, 4]; track strip) {
          <div class="title"><div class="skeleton name"></div></div>
          <div class="games scroll-x" [class.first]="$first">
            @for (tile of [1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12]; track tile) {
              <div class="skeleton tile"></div>
            }
          </div>
        }
      </div>
      <i class="icon-casino-top icon-ahead" aria-hidden="true"></i>
    }
  `,
  styleUrls: ['../home-room/strip.css', './lobby-wait.component.css'],
  imports: [NotLoadedComponent, TranslatePipe],
})
export class LobbyWaitComponent {
  private readonly lobbyService = inject(LobbyService);
  private readonly viewTypeService = inject(ViewTypeService);

  readonly rules = input.required<LobbyRules>();
  /** What will stand above the first games. */
  readonly above = input<WaitingShape[]>([]);

  private readonly tries = new Subject<void>();
  protected readonly isLate = toSignal(
    this.tries.pipe(
      startWith(undefined),
      switchMap(() =>
        timer(patienceMs).pipe(
          map(() => true),
          startWith(false),
        ),
      ),
    ),
  );

  protected askAgain(): void {
    this.tries.next();
    const kind = this.viewTypeService.isViewTypeDesktop() ? 'desktop' : 'mobile';
    this.lobbyService.pollILobbiesInfo(kind);
    this.lobbyService.pollLobbiesHomeRoomsConfiguration(kind);
  }
}
