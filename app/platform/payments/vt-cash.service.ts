import { Service } from '@angular/core';
import { textOf } from '../base/configuration/settings';
import { pageAddress } from '../base/outside/outside-address';

/** VCash, an outside company with which players pay in on its own page. */
@Service()
export class VTCashService {
  /** The page for this player. Empty when the operator does not work with VCash. */
  generateUrl(playerCode: string): string {
    const address = pageAddress(textOf('vcashUrl'));
    address?.searchParams.set('player', playerCode);
    return address?.href ?? '';
  }
}
