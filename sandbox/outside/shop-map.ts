import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { join } from 'node:path';
import {
  streetOf,
  type BettingShopLocation,
} from '../../app/platform/account/betting-shop-location.ts';
import type { BettingShops } from '../content/betting-shops.ts';
import { Content, Refusal } from '../server/api.ts';
import { inLanguage } from '../server/localised.ts';
import type { Operator } from '../operator.ts';
import {
  cityNames,
  cityPositions,
  countryRoads,
  motorways,
  rivers,
  type Position,
} from './geography.ts';
import { planCity, roadBetween, type StreetPlan } from './street-plan.ts';

const dayInSeconds = 86_400;
const countrySuffix = ',Srbija';

/** What the page of the map loads, by file name. */
const files: Record<string, [type: string, module: string]> = {
  'leaflet.js': ['text/javascript', 'leaflet/dist/leaflet.js'],
  'leaflet.css': ['text/css', 'leaflet/dist/leaflet.css'],
  'topojson.js': ['text/javascript', 'topojson-client/dist/topojson-client.min.js'],
  'countries.json': ['application/json', 'world-atlas/countries-50m.json'],
};

/** Both services of the map provider: positions of addresses, and a map with the betting shops. */
export function shopMapDomain({ outside, shops }: Operator): void {
  const cities = new CityPlans(shops);
  const page = readFileSync(join(import.meta.dirname, 'shop-map.html'), 'utf8');
  const { resolve } = createRequire(import.meta.url);

  outside.get('/geocoding', ({ query }) => {
    const place = (query.get('address') ?? '').replace(countrySuffix, '');
    const position = cities.find(place);
    if (!position) return { status: 'ZERO_RESULTS', results: [] };
    const [lat, lng] = position;
    return { status: 'OK', results: [{ geometry: { location: { lat, lng } } }] };
  });
  outside.get('/map', () => new Content('text/html; charset=utf-8', page));
  outside.get('/map/places.json', ({ query }) => cities.drawing(query.get('language') ?? 'sr'));
  outside.get('/map/:file', ({ params: { file } }) => {
    if (!Object.hasOwn(files, file)) throw new Refusal(404, 'Not found');
    const [type, module] = files[file];
    return new Content(type, readFileSync(resolve(module)), dayInSeconds);
  });
}

interface City {
  name: string;
  plan: StreetPlan;
  shops: BettingShopLocation[];
}

/** The street plans of all cities with shops, drawn when they are first needed. */
class CityPlans {
  private readonly shops: BettingShops;
  private drawn: City[] = [];
  private drawnFor: BettingShopLocation[] | undefined;

  constructor(shops: BettingShops) {
    this.shops = shops;
  }

  /** A shop's street and city, or a city alone. */
  find(place: string): Position | undefined {
    for (const { name, plan, shops } of this.cities()) {
      const index = shops.findIndex((shop) => `${streetOf(shop)}, ${name}` === place);
      if (index >= 0) return plan.shops[index];
    }
    return cityPositions[place];
  }

  drawing(language: string) {
    const roads = (pairs: [string, string][]) =>
      pairs.map(([from, to], index) =>
        roadBetween(cityPositions[from], cityPositions[to], from.length * 100 + index),
      );
    return {
      rivers: rivers.map(({ name, ...river }) => ({ name: inLanguage(name, language), ...river })),
      motorways: roads(motorways),
      roads: roads(countryRoads),
      cities: this.cities().map(({ name, plan, shops }) => ({
        ...plan,
        name: inLanguage(cityNames[name] ?? { en: name }, language),
        position: cityPositions[name],
        shops: shops.map((shop, index) => ({
          position: plan.shops[index],
          street: streetOf(shop),
          hours: shop.businessHours ?? '',
        })),
      })),
    };
  }

  private cities(): City[] {
    const list = this.shops.list();
    if (this.drawnFor === list) return this.drawn;
    this.drawnFor = list;
    this.drawn = Object.entries(cityPositions).map(([name, position]) => {
      const shops = list.filter(({ cityName }) => cityName === name);
      const seed = Math.round(position[0] * 1000 + position[1] * 10);
      return { name, shops, plan: planCity(position, shops.length, seed, rivers) };
    });
    return this.drawn;
  }
}
