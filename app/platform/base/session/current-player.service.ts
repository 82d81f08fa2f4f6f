import { Service } from '@angular/core';
import { StateValue } from '../state/state-value';

/** The id of the player who is logged in, for services that must not import the account. */
@Service()
export class CurrentPlayerService {
  /** Undefined until the player's record has arrived, and when nobody is logged in. */
  readonly uuid = new StateValue<string | undefined>(undefined);
}
