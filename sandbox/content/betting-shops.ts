/*
 * Keeps the betting shops in memory and serves them as two lists, one for display and one for
 * withdrawals. The constructor fills the list from the table of streets and then from the
 * incomplete samples, and controls add or remove shops later. Both routes read the current list at
 * each request, so a change shows in the next answer.
 */
import {
  streetOf,
  type BettingShopLocation,
} from '../../app/platform/account/betting-shop-location.ts';
import { Refusal } from '../server/api.ts';
import { optional, text } from '../server/fields.ts';
import type { Operator } from '../operator.ts';

/**
 * Applies to lines of the table without "|", but not to shops that a control adds.
 */
const usualHours = '08:00 - 23:00';

/** City → streets, with other hours behind "|". */
const streets: Record<string, string[]> = {
  Beograd: [
    'Bulevar kralja Aleksandra 214|08:00 - 24:00',
    'Bulevar Zorana Đinđića 64',
    'Cara Dušana 48|09:00 - 22:00',
    'Glavna 17',
    'Jurija Gagarina 153|08:00 - 24:00',
    'Makedonska 22',
    'Nemanjina 9|00:00 - 24:00',
    'Požeška 83',
    'Vojvode Stepe 206',
  ],
  Čačak: ['Gradsko šetalište 4', 'Župana Stracimira 12|08:00 - 22:00'],
  Kragujevac: ['Kneza Miloša 15', 'Kralja Petra I 28|08:00 - 24:00', 'Save Kovačevića 41'],
  Kraljevo: ['Omladinska 33', 'Trg srpskih ratnika 7|08:00 - 22:00'],
  Leskovac: ['Bulevar oslobođenja 101|09:00 - 22:00'],
  Niš: [
    'Bulevar Nemanjića 25|08:00 - 24:00',
    'Obrenovićeva 42',
    'Vizantijski bulevar 78',
    'Vožda Karađorđa 13|09:00 - 22:00',
  ],
  'Novi Sad': [
    'Bulevar oslobođenja 12',
    'Bulevar Evrope 22',
    'Futoška 109a|08:00 - 24:00',
    'Jevrejska 20',
    'Narodnog fronta 38',
    'Temerinska 54|09:00 - 22:00',
    'Zmaj Jovina 4',
  ],
  Pančevo: ['Vojvode Radomira Putnika 11', 'Žarka Zrenjanina 18|08:00 - 22:00'],
  Subotica: ['Korzo 8', 'Segedinski put 70|08:00 - 22:00'],
  Šabac: ['Gospodar Jevremova 6', 'Karađorđeva 21|09:00 - 22:00'],
  Užice: ['Dimitrija Tucovića 44'],
  Zrenjanin: ['Kralja Aleksandra I Karađorđevića 2', 'Bagljaš zapad 5|08:00 - 22:00'],
};

/** What real lists contain too: no comma, a third part, no hours, no address. */
const incomplete: BettingShopLocation[] = [
  { cityName: 'Leskovac', address: 'Autobuska stanica bb', businessHours: '07:00 - 22:00' },
  { cityName: 'Novi Sad', address: 'Novi Sad, Somborski bulevar 10, lokal 3' },
  { cityName: 'Žabalj', businessHours: '09:00 - 21:00' },
];

/** The operator's betting shops. */
export class BettingShops {
  private shops: BettingShopLocation[] = [];
  /**
   * Counts up only, so the code of a removed shop is not given out again. The table takes 101 to
   * 137 and the incomplete shops 138 to 140.
   */
  private nextCode = 101;

  constructor() {
    for (const [cityName, lines] of Object.entries(streets)) {
      for (const line of lines) {
        // 'Glavna 17' has no second part and gets the usual hours, while 'Cara Dušana 48|09:00 -
        // 22:00' brings its own.
        const [street, businessHours = usualHours] = line.split('|');
        this.add({ cityName, businessHours }, street);
      }
    }
    for (const shop of incomplete) this.add(shop);
  }

  /** A new list after each change. */
  list(): BettingShopLocation[] {
    return this.shops;
  }

  /** Where players can take their money. Nobody could find a shop without an address. */
  listForWithdrawal(): BettingShopLocation[] {
    // The shop in Žabalj drops out here, as it has neither a street nor an address.
    return this.shops.filter(({ address }) => address);
  }

  /**
   * Gives the shop the next code and builds its address from city and street, such as "Beograd,
   * Glavna 17". Without a street the address stays undefined, unless the shop brings one itself.
   */
  add(shop: BettingShopLocation, street?: string): void {
    const betLocationCode = String(this.nextCode++);
    const place = `Uplatno mesto ${betLocationCode}`;
    const address = street && `${shop.cityName}, ${street}`;
    // `shop` is spread last, so that its own address wins over the one built here. The array is
    // replaced and not extended, which leaves lists handed out earlier unchanged.
    this.shops = [...this.shops, { betLocationCode, place, address, ...shop }];
  }

  /** Removes all shops of a city, or only the one in this street. */
  remove(city: string, street?: string): void {
    const goes = (shop: BettingShopLocation) =>
      shop.cityName === city && (street === undefined || streetOf(shop) === street);
    // Checked before anything is removed, so a mistyped city or street is reported and the list
    // stays as it was.
    if (!this.shops.some(goes)) throw new Refusal(404, 'There is no such shop');
    this.shops = this.shops.filter((shop) => !goes(shop));
  }
}

export function bettingShopsDomain({ api, shops }: Operator): void {
  /** All betting shops. */
  api.get('/ovix/locationForDisplay.json', () => shops.list());
  /** The betting shops that pay withdrawals out. */
  api.get('/ovix/locationForWithdrawal.json', () => shops.listForWithdrawal());
  // Only the city is required. Without hours or a street, the new shop is as incomplete as some of
  // the samples.
  api.control('shop', 'add', (body) => {
    const businessHours = optional(text, body, 'hours');
    shops.add({ cityName: text(body, 'city'), businessHours }, optional(text, body, 'street'));
  });
  // Leaving out the street removes all shops of the city.
  api.control('shop', 'remove', (body) =>
    shops.remove(text(body, 'city'), optional(text, body, 'street')),
  );
}
