import { Service } from '@angular/core';
import { StateValue } from '../../platform/base/state/state-value';

/** Which parts the frame of the casino lobby shows beside the page. */
@Service()
export class LayoutStateService {
  readonly showLobbyGame = new StateValue(false);
  readonly hideLobbyBanner = new StateValue(false);
}
