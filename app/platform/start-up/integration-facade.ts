import { inject, Service } from '@angular/core';
import { Observable, of } from 'rxjs';
import { AuthStateService } from '../base/auth-state.service';
import { GlobalConfig } from '../base/global-config';

/** Whether a partner's page owns login and balance, and when the stored session is known. */
@Service()
export class IntegrationFacade {
  private readonly integrated = GlobalConfig.properties.integration === true;

  /** True once the stored session has been restored or found missing; stays true. */
  readonly ready: Observable<boolean> = of(true);
  readonly integration: Observable<boolean> = of(this.integrated);

  constructor() {
    // Reads the stored session while it is built.
    inject(AuthStateService);
  }

  integrationSnapshot(): boolean {
    return this.integrated;
  }
}
