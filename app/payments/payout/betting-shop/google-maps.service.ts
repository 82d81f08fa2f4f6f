import { inject, Service } from '@angular/core';
import { exhaustMap, interval, Observable, ReplaySubject, startWith, Subscription } from 'rxjs';
import { textOf } from '../../../platform/base/configuration/settings';
import { loadScript, scriptAddress } from '../../../platform/base/outside/outside-scripts';
import { UtilsService } from '../../../shared/platform-checks/utils.service';
import { AppMapsKeyToken } from './app-maps-key-token';
import { GeolocationService } from './geolocation.service';
import { FoundPlaces, GoogleMap, googleMaps, Place, PlaceSearch } from './google-maps';

export enum MarkerKind {
  /** The player's position. */
  LOCATION,
  /** A found place. */
  OBJECT,
}

/** Where the device is, as phones and browsers tell it. */
export interface DevicePosition {
  coords: { latitude: number; longitude: number };
}

const checkEveryMs = 5000;
const markerImages = {
  [MarkerKind.LOCATION]: '../../../assets/img/arrow-direction.png',
  [MarkerKind.OBJECT]: '../../../assets/img/point.png',
};

/**
 * The maps provider: its script, the places that it finds, and the markers on its maps. In our apps, the
 * service also watches whether the player lets us know his position.
 */
@Service()
export class GoogleMapsService {
  private readonly geolocationService = inject(GeolocationService);
  private readonly isNative = inject(UtilsService).isNative();
  private readonly appKey = inject(AppMapsKeyToken);

  private readonly mapInitialized = new ReplaySubject<boolean>(1);
  private readonly locationStatus = new ReplaySubject<boolean>(1);
  private isRefused = false;
  private checker: Subscription | undefined;

  constructor() {
    // The script calls this function when all of its parts have loaded.
    Object.assign(globalThis, { mapInit: () => this.mapInitialized.next(true) });
    void this.loadMapsScript();
  }

  /** Tells whether the script runs. A script that has not arrived is requested again by the next call. */
  loadMapsScript(): Promise<boolean> {
    const key = this.getApiKey();
    const address = scriptAddress('maps') ?? (key && 'https://maps.googleapis.com/maps/api/js');
    const query = new URLSearchParams(
      key ? { key, callback: 'mapInit', libraries: 'places' } : { callback: 'mapInit' },
    );
    return loadScript(address && `${address}?${query}`, { id: 'googleMaps' });
  }

  /** Undefined when there is none. The provider then draws maps and finds no places. */
  getApiKey(): string | undefined {
    return (this.isNative && this.appKey) || textOf('googleMaps.apiKey') || undefined;
  }

  /** Emits once maps can be drawn, also when that was before. */
  isMapInitializedAsObservable(): Observable<boolean> {
    return this.mapInitialized;
  }

  searchPlaces(map: GoogleMap, request: PlaceSearch, found: FoundPlaces): void {
    const places = googleMaps()?.places;
    if (places) new places.PlacesService(map).nearbySearch(request, found);
  }

  isFound(status: string): boolean {
    return status === googleMaps()?.places?.PlacesServiceStatus.OK;
  }

  showPlacesOnMap(map: GoogleMap, places: Place[]): void {
    for (const place of places) this.addMarkerJS(place, map, MarkerKind.OBJECT);
  }

  addMarkerJS(item: Place | DevicePosition, map: GoogleMap, kind: MarkerKind): void {
    const maps = googleMaps();
    if (!maps) return;
    const place = 'coords' in item ? undefined : item;
    const title = place ? `${place.name} ${place.vicinity}` : '';
    const marker = new maps.Marker({
      map,
      title,
      position: 'coords' in item ? toMapPosition(item) : item.geometry?.location,
      icon: {
        url: markerImages[kind],
        size: new maps.Size(71, 71),
        scaledSize: new maps.Size(25, 25),
        origin: new maps.Point(0, 0),
        anchor: new maps.Point(17, 34),
      },
    });
    if (!place) return;
    marker.addListener('click', () => {
      const content = document.createElement('div');
      content.className = 'info-map-window';
      content.textContent = title;
      new maps.InfoWindow({ content }).open(map, marker);
    });
  }

  /** Whether the place's name contains all words of one of the phrases. */
  isValidLocation(keywords: string[], { name = '' }: Place): boolean {
    const text = name.toLowerCase();
    return keywords.some((phrase) =>
      phrase.split(' ').every((word) => text.includes(word.toLowerCase())),
    );
  }

  getFilterKeywordsFromToken(token?: string): string[] {
    return token ? token.split('#') : [];
  }

  /** Watches the permission until `cancelChecker`. Browsers ask for it when they are asked for the position. */
  startChecker(): void {
    if (!this.isNative) return;
    this.cancelChecker();
    this.checker = interval(checkEveryMs)
      // The player may take longer to decide than the next check.
      .pipe(
        startWith(0),
        exhaustMap(() => this.checkLocation()),
      )
      .subscribe();
  }

  cancelChecker(): void {
    this.checker?.unsubscribe();
  }

  async checkLocation(): Promise<void> {
    // Phones whose location is switched off refuse even to tell the permission.
    const isRefused = !(await this.geolocationService.requestPermission().catch(() => false));
    if (isRefused === this.isRefused) return;
    this.isRefused = isRefused;
    this.locationStatus.next(!isRefused);
  }

  /** True when the player permits his position again, false when he refuses it. Repeats the last change. */
  getLocationStatusChanged(): Observable<boolean> {
    return this.locationStatus;
  }
}

export const toMapPosition = ({ coords }: DevicePosition) => ({
  lat: coords.latitude,
  lng: coords.longitude,
});
