import { inject, Service } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { ParametersService } from '../base/configuration/parameters.service';

@Service()
export class AppLoadService {
  private readonly parametersService = inject(ParametersService);

  /** Loads the configuration again after a change of language. Resolves when it is complete. */
  initializeApp(): Promise<void> {
    return firstValueFrom(this.parametersService.reload());
  }
}
