import { Service } from '@angular/core';
import { StateValue } from '../../platform/base/state-value';

/** What the casino lobby's frame shows besides the page. */
@Service()
export class LayoutStateService {
  readonly showLobbyGame = new StateValue(false);
  readonly hideLobbyBanner = new StateValue(false);
}
