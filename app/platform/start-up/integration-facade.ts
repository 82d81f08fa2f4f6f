import { inject, Service } from '@angular/core';
import { Observable, of } from 'rxjs';
import { isOn } from '../base/configuration/settings';
import { AuthStateService } from '../base/session/auth-state.service';

/**
 * Tells whether the client is embedded in a partner's page that handles login and balance, and when the
 * stored session has been read.
 */
@Service()
export class IntegrationFacade {
  private readonly integrated = isOn('integration');

  /** True from the moment when the stored session has been read, whether there was one or not. */
  readonly ready: Observable<boolean> = of(true);
  readonly integration: Observable<boolean> = of(this.integrated);

  constructor() {
    // Creating this service reads the stored session.
    inject(AuthStateService);
  }

  integrationSnapshot(): boolean {
    return this.integrated;
  }
}
