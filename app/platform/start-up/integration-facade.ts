import { inject, Service } from '@angular/core';
import { filter, Observable, of } from 'rxjs';
import { AuthStateService } from '../account/auth-state.service';
import { GlobalConfig } from './global-config';

/** Whether a partner's page owns login and balance, and when the stored session is known. */
@Service()
export class IntegrationFacade {
  private readonly integrated = GlobalConfig.properties.integration === true;

  /** True once the stored session has been restored or found missing; stays true. */
  readonly ready: Observable<boolean> = inject(AuthStateService).restored.pipe(filter(Boolean));
  readonly integration: Observable<boolean> = of(this.integrated);

  integrationSnapshot(): boolean {
    return this.integrated;
  }
}
