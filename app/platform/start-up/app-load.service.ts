import { inject, Service } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { ParametersService } from '../base/parameters.service';

@Service()
export class AppLoadService {
  private readonly parametersService = inject(ParametersService);

  /** Redoes the configuration after a language change; resolves when it stands. */
  initializeApp(): Promise<void> {
    return firstValueFrom(this.parametersService.reload());
  }
}
