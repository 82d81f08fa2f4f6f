import { inject, Injector, Service } from '@angular/core';
import { WebsocketService } from '../../platform/base/feed/websocket.service';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import type { JackpotWinEvent } from '../../platform/casino/jackpot-records';
import { LobbyService } from '../../platform/casino/lobby.service';
import { ProvidersService } from '../../platform/casino/providers.service';
import { afterFirstScreen, whenFirstScreenStands } from '../../shared/after-first-screen';
import { latePart } from '../../shared/client-parts';

/** Keeps the casino's lobbies and providers current. Only the lobbies have a part in the toolbar. */
@Service()
export class BootstrapLobbyService {
  private readonly injector = inject(Injector);
  private readonly lobbyService = inject(LobbyService);
  private readonly providersService = inject(ProvidersService);
  private readonly viewTypeService = inject(ViewTypeService);
  private readonly websocketService = inject(WebsocketService);

  init(): void {
    whenFirstScreenStands().subscribe(() => this.providersService.pollEnabledProviders());
    this.listenForJackpots();
  }

  /** Wins are told on every page. The code for it comes after the first one, so earlier wins wait for it. */
  private listenForJackpots(): void {
    const earlyWins: JackpotWinEvent[] = [];
    const waiting = this.websocketService
      .messages('jackpot-win')
      .subscribe((event) => earlyWins.push(event));
    afterFirstScreen(() =>
      latePart(() => import('../../casino/jackpots/jackpot-notifications.service')).subscribe(
        ({ JackpotNotificationsService }) => {
          waiting.unsubscribe();
          this.injector.get(JackpotNotificationsService).initializeJpNotifications(earlyWins);
        },
      ),
    );
  }

  reload(): void {
    // Betting-shop terminals use the phone's lobbies.
    const isDesktop = this.viewTypeService.getViewTypeValueForFeature('lobby') === 'DESKTOP';
    const kind = isDesktop ? 'desktop' : 'mobile';
    this.lobbyService.pollILobbiesInfo(kind);
    whenFirstScreenStands().subscribe(() =>
      this.lobbyService.pollLobbiesHomeRoomsConfiguration(kind),
    );
  }
}
