import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { GlobalConfig } from '../base/configuration/global-config';
import { EmbedGoogleMapsService } from './embed-google-maps.service';

function createService(): EmbedGoogleMapsService {
  GlobalConfig.icParams['google.GeocodinApiUrl'] = 'https://maps.example/geocode';
  GlobalConfig.properties['googleMaps.apiKey'] = 'key1';
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      { provide: DomainService, useValue: { getAddress: () => '/ovix' } },
    ],
  });
  return TestBed.inject(EmbedGoogleMapsService);
}

it('lists each city once, in the order of the Serbian alphabet', () => {
  const service = createService();
  const names = ['Zeta', 'Žabalj', 'Čačak', 'Cazin', 'Ćuprija', 'Alfa', 'Curug', 'Alfa'];
  service.fillLocationsMap(names.map((cityName, index) => ({ cityName, address: `Put ${index}` })));
  expect(service.cities()).toEqual([
    'Alfa',
    'Cazin',
    'Curug',
    'Čačak',
    'Ćuprija',
    'Zeta',
    'Žabalj',
  ]);
  expect(
    service
      .locationsMap()
      .get('Alfa')
      ?.map(({ street }) => street),
  ).toEqual(['Put 5', 'Put 7']);
});

it.each([
  { address: 'Niš, Obrenovićeva 42, Uplatno mesto 7', street: 'Obrenovićeva 42' },
  { address: 'Obrenovićeva 42', street: 'Obrenovićeva 42' },
  { address: 'Niš,Obrenovićeva 42', street: 'Niš,Obrenovićeva 42' },
  { address: undefined, street: 'Niš' },
])('the address "$address" is listed as "$street"', ({ address, street }) => {
  const service = createService();
  service.fillLocationsMap([{ cityName: 'Niš', address }]);
  expect(service.locationsMap().get('Niš')).toEqual([{ street, hours: '      -      ' }]);
});

it.each([
  { name: 'a known place', results: [{ geometry: { location: { lat: 1, lng: 2 } } }], found: true },
  { name: 'an unknown place', results: [], found: false },
])('asks for the position of $name', async ({ results, found }) => {
  const service = createService();
  const position = firstValueFrom(service.getLocationLatLong('Žička 1 & 2, Niš'));
  const request = TestBed.inject(HttpTestingController).expectOne(
    'https://maps.example/geocode?key=key1&address=%C5%BDi%C4%8Dka%201%20%26%202%2C%20Ni%C5%A1%2CSrbija',
  );
  request.flush({ results });
  await expect(position).resolves.toEqual(found ? { latitude: 1, longitude: 2 } : undefined);
});
