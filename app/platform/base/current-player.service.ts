import { Service } from '@angular/core';
import { StateValue } from './state-value';

/** Names the logged-in player to what lies below his account. */
@Service()
export class CurrentPlayerService {
  /** Undefined until his record is here, and when nobody is logged in. */
  readonly uuid = new StateValue<string | undefined>(undefined);
}
