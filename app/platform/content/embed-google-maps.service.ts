import { HttpClient } from '@angular/common/http';
import { computed, inject, Service, signal } from '@angular/core';
import { map, Observable } from 'rxjs';
import { BettingShopLocation, streetOf } from '../account/betting-shop-location';
import { UserService } from '../account/user.service';
import { textOf } from '../base/configuration/settings';
import { compareNames } from '../base/page/compare-names';
import { LocaleStateService } from '../base/page/locale-state.service';
import { answeredInTime } from '../base/requests/answered-in-time';

export interface BetPlace {
  street: string;
  hours: string;
}

export interface MapPosition {
  latitude: number;
  longitude: number;
}

/** The part of the geocoding service's reply that the client reads. */
interface GeocodingReply {
  results?: { geometry: { location: { lat: number; lng: number } } }[];
}

const countryView = '&ll=44.016521,21.005859&z=6';
const countrySuffix = ',Srbija';
const unknownHours = '      -      ';

/** The operator's betting shops, and the addresses that show them on the map. */
@Service()
export class EmbedGoogleMapsService {
  private readonly http = inject(HttpClient);
  private readonly userService = inject(UserService);
  private readonly localeStateService = inject(LocaleStateService);

  /** The shops of each city, by the names of the cities. */
  readonly locationsMap = signal<ReadonlyMap<string, BetPlace[]>>(new Map());
  readonly cities = computed(() => [...this.locationsMap().keys()]);
  /** Undefined when the operator has no geocoding service. */
  readonly googleGeocodinApiUrl = geocodingAddress();
  readonly getCityZoomValue = 11;
  readonly getStreetZoomValue = 14;

  /** Undefined when the operator lists no shops. */
  getLocations(): Observable<BettingShopLocation[] | undefined> {
    return this.userService
      .getLocationsForDisplay()
      .pipe(map((locations) => (locations.length ? locations : undefined)));
  }

  fillLocationsMap(locations: BettingShopLocation[]): void {
    const places = new Map<string, BetPlace[]>();
    for (const location of locations.toSorted(byCity)) {
      const city = location.cityName ?? '';
      const place = { street: streetOf(location), hours: location.businessHours || unknownHours };
      places.set(city, [...(places.get(city) ?? []), place]);
    }
    this.locationsMap.set(places);
  }

  /** Undefined when the service does not know the place. */
  getLocationLatLong(place: string): Observable<MapPosition | undefined> {
    const text = encodeURIComponent(place + countrySuffix);
    return this.http.get<GeocodingReply>(`${this.googleGeocodinApiUrl}&address=${text}`).pipe(
      answeredInTime,
      map(({ results }) => {
        const found = results?.[0]?.geometry.location;
        return found && { latitude: found.lat, longitude: found.lng };
      }),
    );
  }

  /** The map of the whole country. Undefined when the operator has no map. */
  getInitialGoogleEmbedUrl(): string | undefined {
    const mapEmbedUrl = textOf('mapEmbedUrl');
    return mapEmbedUrl && mapEmbedUrl + countryView;
  }

  setIframeSrc({ latitude, longitude }: MapPosition, zoom: number): string | undefined {
    const mapEmbedUrl = textOf('mapEmbedUrl');
    const language = this.localeStateService.getLocale();
    return (
      mapEmbedUrl && `${mapEmbedUrl}&ll=${latitude},${longitude}&z=${zoom}&language=${language}`
    );
  }
}

function geocodingAddress(): string | undefined {
  const address = textOf('google.GeocodinApiUrl');
  return address && `${address}?key=${textOf('googleMaps.apiKey')}`;
}

const byCity = (one: BettingShopLocation, other: BettingShopLocation): number =>
  compareNames(one.cityName ?? '', other.cityName ?? '');
