import {
  afterNextRender,
  afterRenderEffect,
  Component,
  DestroyRef,
  ElementRef,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { first } from 'rxjs';
import { settingOf, textOf, whenMissing } from '../../../platform/base/configuration/settings';
import { runsInTime } from '../../../platform/base/outside/outside-scripts';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import { isCovered } from '../../../shared/page-base/is-covered';
import { UtilsService } from '../../../shared/platform-checks/utils.service';
import { GeolocationService } from './geolocation.service';
import { googleMaps, Place } from './google-maps';
import {
  DevicePosition,
  GoogleMapsService,
  MarkerKind,
  toMapPosition,
} from './google-maps.service';

/** Shows on a map, and lists below it, the betting shops around the player. */
@Component({
  selector: 'tq-nearby-shops',
  templateUrl: './nearby-shops.component.html',
  styleUrl: './nearby-shops.component.css',
  imports: [NotLoadedComponent, TranslatePipe],
})
export class NearbyShopsComponent {
  private readonly destroyRef = inject(DestroyRef);
  private readonly geolocationService = inject(GeolocationService);
  private readonly googleMapsService = inject(GoogleMapsService);
  private readonly translateService = inject(TranslateService);
  private readonly isNative = inject(UtilsService).isNative();
  private readonly map = viewChild.required<ElementRef<HTMLElement>>('map');

  private readonly radius = readRadius();
  private readonly query = {
    name: textOf('googleMaps.queryName') || undefined,
    rankBy: textOf('googleMaps.queryRankBy'),
  };
  private readonly keywords = this.googleMapsService.getFilterKeywordsFromToken(
    textOf('googleMaps.filterKeywords'),
  );

  /** The map is there, or the player is being asked for his position. */
  protected readonly geolocationEnabled = signal(false);
  protected readonly geoLocationLoading = signal(false);
  protected readonly isMapMissing = signal(false);
  protected readonly places = signal<Place[]>([]);

  constructor() {
    void this.loadMaps();
    this.googleMapsService
      .getLocationStatusChanged()
      .pipe(takeUntilDestroyed())
      .subscribe((isOn) =>
        isOn ? void this.checkPermissions() : this.warn('geo_location.turn_off_error'),
      );
    afterNextRender(() =>
      this.googleMapsService
        .isMapInitializedAsObservable()
        .pipe(first(Boolean), takeUntilDestroyed(this.destroyRef))
        .subscribe(() => void this.checkPermissions()),
    );
    const covered = isCovered();
    afterRenderEffect(() => {
      // The phone would go on asking for the position on the pages that follow.
      if (covered()) this.googleMapsService.cancelChecker();
      else this.googleMapsService.startChecker();
    });
    this.destroyRef.onDestroy(() => this.googleMapsService.cancelChecker());
  }

  protected async loadMaps(): Promise<void> {
    this.isMapMissing.set(false);
    this.isMapMissing.set(!(await runsInTime(this.googleMapsService.loadMapsScript())));
  }

  private async checkPermissions(): Promise<void> {
    if (!this.isNative && !('geolocation' in navigator)) {
      this.geolocationEnabled.set(false);
      this.warn('geo_location.not_supported');
      return;
    }
    this.geolocationEnabled.set(true);
    this.geoLocationLoading.set(this.isNative);
    const options = this.isNative ? { timeout: 20_000, enableHighAccuracy: false } : {};
    const position = await this.geolocationService
      .getCurrentPosition(options)
      .catch(() => undefined);
    this.geoLocationLoading.set(false);
    if (position && !this.destroyRef.destroyed) this.loadMap(position);
    else this.geolocationEnabled.set(false);
  }

  private loadMap(position: DevicePosition): void {
    const maps = googleMaps();
    if (!maps) return;
    const [service, location] = [this.googleMapsService, toMapPosition(position)];
    this.geolocationEnabled.set(true);
    const map = new maps.Map(this.map().nativeElement, {
      center: location,
      zoom: 17,
      streetViewControl: false,
    });
    service.addMarkerJS(position, map, MarkerKind.LOCATION);
    const request = {
      query: this.query,
      fields: ['name', 'geometry', 'distance'],
      location,
      name: this.query.name,
      rankby: this.query.rankBy,
      radius: this.radius,
    };
    service.searchPlaces(map, request, (found, status) => {
      if (!service.isFound(status)) return;
      const places = (found ?? []).filter((place) => service.isValidLocation(this.keywords, place));
      service.showPlacesOnMap(map, places);
      this.places.set(places);
      const nearest = places.at(0)?.geometry;
      if (!nearest) return;
      const bounds = new maps.LatLngBounds();
      bounds.extend(location);
      bounds.extend(nearest.location);
      map.fitBounds(bounds);
    });
  }

  /** Waits until the player has read it. */
  private warn(key: string): void {
    alert(this.translateService.instant(key));
  }
}

/** In whole metres. Some operators write the unit behind the number. */
function readRadius(): number {
  const radius = Number.parseInt(String(settingOf('googleMaps.radius')), 10);
  return Number.isNaN(radius) ? whenMissing['googleMaps.radius'] : radius;
}
