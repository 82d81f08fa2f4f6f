import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { DomainService } from '../base/configuration/domain.service';
import { Polled } from '../base/requests/polled';

/** The game providers that are switched on. */
@Service()
export class ProvidersService {
  private readonly http = inject(HttpClient);
  private readonly domainService = inject(DomainService);
  private readonly providers = new Polled<string[]>();
  private readonly enabled = toSignal(this.providers.changes);

  pollEnabledProviders(): void {
    this.providers.poll(
      this.http.get<string[]>(`${this.domainService.getAddress()}/providers.json`),
    );
  }

  /** Until the providers are known, all count as switched on, so that lists of games need not wait. */
  isEnabled(provider: string): boolean {
    return this.enabled()?.includes(provider) ?? true;
  }
}
