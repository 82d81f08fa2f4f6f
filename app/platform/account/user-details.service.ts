import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { catchError, firstValueFrom, Observable, of } from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { retryBriefly } from '../base/requests/retry-pause';

/** Countries and cities for the forms with the player's data. */
@Service()
export class UserDetailsService {
  private readonly http = inject(HttpClient);
  private readonly address = `${inject(DomainService).getAddress()}/account/countries`;

  /** Code → name in the player's language. Empty when the list is not available. */
  getListOfCountries(): Promise<Record<string, string>> {
    return this.read('', {});
  }

  /** The countries from which players can register. */
  getListOfAllowedCountries(): Promise<Record<string, string>> {
    return this.read('/open', {});
  }

  /** The country of the network from which the player comes. */
  getGeoIPData(): Promise<{ countryCode: string } | null> {
    return this.read<{ countryCode: string } | null>('/here', null);
  }

  getListOfCitiesForCountry(country: 'RS'): Promise<{ city: string }[]> {
    return this.read<{ city: string }[]>(`/${country}/cities`, []);
  }

  private read<T>(path: string, nothing: T): Promise<T> {
    const answer: Observable<T> = this.http.get<T>(this.address + path);
    return firstValueFrom(
      answer.pipe(
        retryBriefly(),
        catchError(() => of(nothing)),
      ),
    );
  }
}
