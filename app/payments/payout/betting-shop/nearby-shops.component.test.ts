import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { GlobalConfig } from '../../../platform/base/configuration/global-config';
import { UtilsService } from '../../../shared/platform-checks/utils.service';
import { GeolocationService } from './geolocation.service';
import type { FoundPlaces, PlaceSearch } from './google-maps';
import { NearbyShopsComponent } from './nearby-shops.component';

const here = { coords: { latitude: 44.8, longitude: 20.4 } };
const places = ['Kladionica Centar', 'Pekara', 'Kladionica Most'].map((name, index) => ({
  name,
  vicinity: `Ulica ${index}`,
  geometry: { location: { lat: 44.8, lng: 20.5 + index } },
}));

/** Stands for every object of the provider and of the browser that needs to do nothing here. */
class Thing {
  addListener = vi.fn();
  extend = vi.fn();
  observe = vi.fn();
  disconnect = vi.fn();
}

/** Shows the component in our app, where the provider's script runs. */
async function show({ isPermitted = true, status = 'OK' } = {}) {
  const phone = { isPermitted };
  const searches: PlaceSearch[] = [];
  const fitted = vi.fn();
  class GoogleMap {
    fitBounds = fitted;
  }
  class PlacesService {
    nearbySearch(search: PlaceSearch, found: FoundPlaces) {
      searches.push(search);
      found(places, status);
    }
  }
  const maps = { Map: GoogleMap, Marker: Thing, LatLngBounds: Thing, Size: Thing, Point: Thing };
  const google = {
    maps: { ...maps, places: { PlacesService, PlacesServiceStatus: { OK: 'OK' } } },
  };
  vi.stubGlobal('google', google);
  vi.stubGlobal('ResizeObserver', Thing);
  const geolocationService = {
    requestPermission: () => Promise.resolve(phone.isPermitted),
    getCurrentPosition: () => (phone.isPermitted ? Promise.resolve(here) : Promise.reject(Error())),
  };
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: GeolocationService, useValue: geolocationService },
      { provide: UtilsService, useValue: { isNative: () => true } },
    ],
  });
  const fixture = TestBed.createComponent(NearbyShopsComponent);
  (globalThis as unknown as { mapInit(): void }).mapInit();
  const element = fixture.nativeElement as HTMLElement;
  const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);
  await pass(100);
  const names = () => [...element.querySelectorAll('li')].map((row) => row.textContent.trim());
  return { names, pass, phone, searches, fitted };
}

describe('NearbyShopsComponent', () => {
  beforeEach(() => {
    vi.useFakeTimers();
    vi.stubGlobal('alert', vi.fn());
    GlobalConfig.icParams['googleMaps.filterKeywords'] = 'kladionica';
  });

  afterEach(() => {
    vi.useRealTimers();
    vi.unstubAllGlobals();
    GlobalConfig.icParams = {};
  });

  it('lists the places that are betting shops, once the player permits his position', async () => {
    const { names, pass, phone, fitted } = await show({ isPermitted: false });
    expect(alert).toHaveBeenCalledExactlyOnceWith('geo_location.turn_off_error');
    expect(names()).toEqual([]);

    phone.isPermitted = true;
    await pass(5100);

    expect(names()).toEqual([
      expect.stringMatching('Kladionica Centar'),
      expect.stringMatching('Kladionica Most'),
    ]);
    expect(fitted).toHaveBeenCalledOnce();
  });

  it('lists nothing when the search has failed', async () => {
    const { names, fitted } = await show({ status: 'OVER_QUERY_LIMIT' });
    expect(names()).toEqual([]);
    expect(fitted).not.toHaveBeenCalled();
  });

  it.each([
    [undefined, 10_000],
    ['near', 10_000],
    ['2500.5 m', 2500],
  ])('with the radius "%s" searches within %s metres', async (configured, radius) => {
    if (configured) GlobalConfig.icParams['googleMaps.radius'] = configured;
    const { searches } = await show();
    expect(searches).toEqual([expect.objectContaining({ radius, rankby: 'distance' })]);
  });
});
