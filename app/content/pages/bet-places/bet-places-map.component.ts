import {
  afterNextRender,
  Component,
  computed,
  ElementRef,
  inject,
  Injector,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { catchError, EMPTY, of, Subject, switchMap, tap } from 'rxjs';
import {
  BetPlace,
  EmbedGoogleMapsService,
  MapPosition,
} from '../../../platform/content/embed-google-maps.service';
import { DialogService } from '../../../shared/dialogs/dialog.service';
import { OutsideFrameComponent } from '../../../shared/links/outside-frame.component';
import { logNotLoaded } from '../../../shared/load-state';
import { Loaded } from '../../../shared/loaded';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import { firstRowsOf } from '../../../shared/scrolling/first-rows';
import { MoreRowsComponent } from '../../../shared/scrolling/more-rows.component';

const ROWS_PER_STEP = 60;
/** A row is only a line of text. */
const ROWS_PER_FRAME = 20;

/** A place that the map is to show. */
interface Target {
  text: string;
  zoom: number;
}

/** Lists the operator's betting shops by city and shows them on a map. */
@Component({
  selector: 'tq-bet-places-map',
  templateUrl: './bet-places-map.component.html',
  styleUrl: './bet-places-map.component.css',
  imports: [MoreRowsComponent, NotLoadedComponent, OutsideFrameComponent, TranslatePipe],
})
export class BetPlacesMapComponent {
  private readonly mapsService = inject(EmbedGoogleMapsService);
  private readonly dialogService = inject(DialogService);
  private readonly injector = inject(Injector);
  private readonly translateService = inject(TranslateService);
  private readonly mapFrame = viewChild(OutsideFrameComponent);
  private readonly mapArea = viewChild<ElementRef<HTMLElement>>('mapArea');

  protected readonly cities = this.mapsService.cities;
  protected readonly selectedCity = signal<string | undefined>(undefined);
  protected readonly selectedPlace = signal<BetPlace | undefined>(undefined);
  protected readonly mapAddress = signal(this.mapsService.getInitialGoogleEmbedUrl());
  protected readonly shops = new Loaded(() =>
    this.mapsService.getLocations().pipe(
      tap((locations) => {
        if (locations) this.mapsService.fillLocationsMap(locations);
      }),
    ),
  );
  /** Why the map did not follow the player's last choice. */
  protected readonly mapNotice = signal<'unknown' | 'failed' | undefined>(undefined);
  protected readonly shownPlaces = computed(() => {
    const chosen = this.selectedCity();
    const cities = [...this.mapsService.locationsMap()];
    return cities
      .filter(([city]) => chosen === undefined || city === chosen)
      .flatMap(([city, places]) => places.map((place) => ({ city, place })));
  });

  protected readonly rowsPerStep = ROWS_PER_STEP;
  protected readonly rowsPerFrame = ROWS_PER_FRAME;
  protected readonly drawn = firstRowsOf(this.selectedCity, () => ROWS_PER_STEP, ROWS_PER_FRAME);

  protected readonly waitingRows = [1, 2, 3, 4, 5, 6];

  private readonly targets = new Subject<Target>();
  private lastTarget: Target | undefined;

  constructor() {
    this.shops.load();
    this.targets
      .pipe(
        switchMap((target) => this.findTarget(target)),
        takeUntilDestroyed(),
      )
      .subscribe(({ position, zoom }) => this.updateIframe(position, zoom));
  }

  protected async chooseCity(): Promise<void> {
    const selected = this.selectedCity();
    const sheet = await this.dialogService.openActionSheet({
      header: this.translateService.instant('profile.details_city') as string,
      buttons: this.cities().map((city) => ({
        text: city,
        data: city,
        role: city === selected ? 'selected' : undefined,
      })),
    });
    const { data } = await sheet.onDidDismiss<string>();
    if (data !== undefined) this.updateCity(data);
  }

  updateCity(city: string): void {
    this.selectedCity.set(city);
    this.selectedPlace.set(undefined);
    this.showOnMap({ text: city, zoom: this.mapsService.getCityZoomValue });
  }

  navigateToLocation(city: string, place: BetPlace): void {
    this.selectedPlace.set(place);
    this.showOnMap({
      text: `${place.street}, ${city}`,
      zoom: this.mapsService.getStreetZoomValue,
    });
  }

  protected showAgain(): void {
    if (this.lastTarget) this.showOnMap(this.lastTarget);
  }

  private showOnMap(target: Target): void {
    if (!this.mapAddress()) return;
    this.lastTarget = target;
    this.targets.next(target);
  }

  private findTarget({ text, zoom }: Target) {
    this.mapNotice.set(undefined);
    if (!this.mapsService.googleGeocodinApiUrl) return this.giveUp('unknown');
    return this.mapsService.getLocationLatLong(text).pipe(
      switchMap((position) => (position ? of({ position, zoom }) : this.giveUp('unknown'))),
      catchError((error: unknown) => {
        logNotLoaded(error);
        return this.giveUp('failed');
      }),
    );
  }

  private giveUp(notice: 'unknown' | 'failed') {
    this.mapNotice.set(notice);
    this.scrollToMap();
    return EMPTY;
  }

  private updateIframe(position: MapPosition, zoom: number): void {
    const address = this.mapsService.setIframeSrc(position, zoom);
    // The player may have moved the map since this place was shown.
    if (address === this.mapAddress()) this.mapFrame()?.reload();
    else this.mapAddress.set(address);
    this.scrollToMap();
  }

  /** On a phone, the map is far above the last shops of the list. */
  private scrollToMap(): void {
    const scroll = () =>
      this.mapArea()?.nativeElement.scrollIntoView({ block: 'nearest', behavior: 'smooth' });
    // A notice below the map has its place only after the page is drawn.
    afterNextRender({ read: scroll }, { injector: this.injector });
  }
}
