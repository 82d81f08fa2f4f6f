import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { map, startWith, Subject, switchMap, timer } from 'rxjs';
import { ViewTypeService } from '../../platform/base/view-type.service';
import { LobbyService } from '../../platform/casino/lobby.service';
import { NotLoadedComponent } from '../../shared/not-loaded/not-loaded.component';

const patienceMs = 10_000;

/**
 * Stands in place of a lobby, or of its home rooms, that the operator has not sent yet. The client goes on asking by
 * itself, but a player who waits for long reads why, and can have it asked for at once.
 */
@Component({
  selector: 'tq-lobby-wait',
  template: `
    @if (isLate()) {
      <tq-not-loaded text="casino.lobby_not_loaded" (tryAgain)="askAgain()" />
    } @else {
      <div
        class="spin spin--list"
        role="status"
        [attr.aria-label]="'global.please_wait' | translate"
      ></div>
      <i class="icon-casino-top icon-ahead" aria-hidden="true"></i>
    }
  `,
  styles: `
    /* The browser takes in the lobby's icons while it has nothing else to do. */
    .icon-ahead {
      position: absolute;
      visibility: hidden;
    }
  `,
  imports: [NotLoadedComponent, TranslatePipe],
})
export class LobbyWaitComponent {
  private readonly lobbyService = inject(LobbyService);
  private readonly viewTypeService = inject(ViewTypeService);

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
