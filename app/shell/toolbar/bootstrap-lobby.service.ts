import { inject, Injector, Service } from '@angular/core';
import { LobbyService } from '../../platform/casino/lobby.service';
import { ProvidersService } from '../../platform/casino/providers.service';
import { ViewTypeService } from '../../platform/base/view-type.service';
import { latePart } from '../../shared/client-parts';
import { afterFirstScreen, whenFirstScreenStands } from '../../shared/after-first-screen';

/** Keeps the casino's lobbies and providers current. Only the lobbies have a part in the toolbar. */
@Service()
export class BootstrapLobbyService {
  private readonly injector = inject(Injector);
  private readonly lobbyService = inject(LobbyService);
  private readonly providersService = inject(ProvidersService);
  private readonly viewTypeService = inject(ViewTypeService);

  init(): void {
    whenFirstScreenStands().subscribe(() => this.providersService.pollEnabledProviders());
    // Wins are told on every page, but not before the player sees the first one.
    afterFirstScreen(() => this.listenForJackpots());
  }

  private listenForJackpots(): void {
    latePart(() => import('../../casino/jackpots/jackpot-notifications.service')).subscribe(
      ({ JackpotNotificationsService }) =>
        this.injector.get(JackpotNotificationsService).initializeJpNotifications(),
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
