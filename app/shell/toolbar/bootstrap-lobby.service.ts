import { inject, Service } from '@angular/core';
import { LobbyService } from '../../platform/casino/lobby.service';
import { ProvidersService } from '../../platform/casino/providers.service';
import { ViewTypeService } from '../../platform/base/view-type.service';
import { whenFirstScreenStands } from '../../shared/after-first-screen';

/** Keeps the casino's lobbies and providers current. Only the lobbies have a part in the toolbar. */
@Service()
export class BootstrapLobbyService {
  private readonly lobbyService = inject(LobbyService);
  private readonly providersService = inject(ProvidersService);
  private readonly viewTypeService = inject(ViewTypeService);

  init(): void {
    whenFirstScreenStands().subscribe(() => this.providersService.pollEnabledProviders());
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
