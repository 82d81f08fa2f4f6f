import type { SportInfo } from '../../app/platform/start-up/sport-info.ts';

type Row = [key: string, sr: string, en: string, srShort?: string, enShort?: string];

/** In display order. The short name is used in addresses and where there is little room. */
const sports: Row[] = [
  ['S', 'Fudbal', 'Football'],
  ['T', 'Tenis', 'Tennis'],
  ['B', 'Košarka', 'Basketball'],
  ['V', 'Odbojka', 'Volleyball'],
  ['H', 'Hokej na ledu', 'Ice hockey', 'Hokej', 'Hockey'],
  ['HB', 'Rukomet', 'Handball'],
  ['TT', 'Stoni tenis', 'Table tennis'],
  ['BB', 'Bejzbol', 'Baseball'],
  ['FB', 'Američki fudbal', 'American football', 'Am. fudbal', 'Am. football'],
  ['SN', 'Snuker', 'Snooker'],
  ['DA', 'Pikado', 'Darts'],
  ['W', 'Vaterpolo', 'Water polo'],
  ['BD', 'Badminton', 'Badminton'],
  ['BV', 'Odbojka na pesku', 'Beach volleyball', 'Odbojka na pesku', 'Beach volley'],
  ['BS', 'Fudbal na pesku', 'Beach football'],
  ['B3', 'Basket 3x3', 'Basketball 3x3', 'Basket 3x3', 'Basket 3x3'],
  ['FS', 'Futsal', 'Futsal'],
  ['SF', 'Mini fudbal', 'Mini football'],
  ['SQ', 'Skvoš', 'Squash'],
  ['RU', 'Ragbi', 'Rugby'],
  ['AF', 'Australijski fudbal', 'Australian football', 'Aus. fudbal', 'Aus. football'],
  ['MM', 'Borilačke veštine', 'Martial arts', 'MMA', 'MMA'],
  ['BX', 'Boks', 'Boxing'],
  ['F1', 'Formula 1', 'Formula 1'],
  ['MO', 'Motociklizam', 'Motorcycling', 'Moto', 'Moto'],
  ['CR', 'Kriket', 'Cricket'],
  ['GO', 'Golf', 'Golf'],
  ['CY', 'Biciklizam', 'Cycling'],
  ['SJ', 'Zimski sportovi', 'Winter sports'],
  ['AT', 'Atletika', 'Athletics'],
  ['CU', 'Karling', 'Curling'],
  ['HR', 'Konjske trke', 'Horse racing'],
  ['GR', 'Trke pasa', 'Greyhounds'],
  ['CS', 'Counter-Strike', 'Counter-Strike', 'CS2', 'CS2'],
  ['LL', 'League of Legends', 'League of Legends', 'LoL', 'LoL'],
  ['D2', 'Dota 2', 'Dota 2'],
  ['E', 'E-sport', 'Esports'],
  ['ES', 'E-fudbal', 'E-football'],
  ['VS', 'Virtuelni fudbal', 'Virtual football', 'V-fudbal', 'V-football'],
  ['VT', 'Virtuelni tenis', 'Virtual tennis', 'V-tenis', 'V-tennis'],
  ['SK', 'Specijali igrača', 'Player specials', 'Igrači', 'Players'],
  ['SEL', 'Specijali', 'Specials'],
  ['CH', 'Šah', 'Chess'],
];

const unplaced = 'GO';
const withoutShortName = 'CH';

export function sportNames(language: string): SportInfo[] {
  return sports.map(([key, sr, en, srShort = sr, enShort = en], index) => {
    const serbian = language === 'sr';
    const place = key === unplaced ? undefined : index + 1;
    return {
      sportTypeCode: key,
      name: serbian ? sr : en,
      shortName: key === withoutShortName ? undefined : serbian ? srShort : enShort,
      sortValue: place,
      orderNumber: place,
    };
  });
}
