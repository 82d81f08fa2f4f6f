import { toDateLocale } from '../../app/platform/base/figures/local-time.ts';
import type { Operator } from '../operator.ts';
import { text } from '../server/fields.ts';

const everywhere =
  'AD AE AL AM AR AT AU AZ BA BE BG BR BY CA CH CL CN CO CY CZ DE DK DZ EE EG ES FI FR GB GE GR HR HU IE IL ' +
  'IN IS IT JP KR LI LT LU LV MA MC MD ME MK MT MX NL NO NZ PL PT RO RS RU SA SE SI SK SM TN TR UA US XK ZA';
/** Players from the other countries cannot register. */
const open = new Set(
  'AL AT BA BE BG CH CY CZ DE DK EE ES FI FR GB GR HR HU IE IS IT LI LT LU LV MD ME MK MT NL NO PL PT RO RS SE SI SK'.split(
    ' ',
  ),
);

const citiesOfSerbia = [
  'Apatin',
  'Aranđelovac',
  'Bačka Palanka',
  'Bečej',
  'Beograd',
  'Bor',
  'Čačak',
  'Gornji Milanovac',
  'Inđija',
  'Jagodina',
  'Kikinda',
  'Knjaževac',
  'Kragujevac',
  'Kraljevo',
  'Kruševac',
  'Lazarevac',
  'Leskovac',
  'Loznica',
  'Negotin',
  'Niš',
  'Novi Pazar',
  'Novi Sad',
  'Obrenovac',
  'Pančevo',
  'Paraćin',
  'Pirot',
  'Požarevac',
  'Požega',
  'Prijepolje',
  'Prokuplje',
  'Ruma',
  'Senta',
  'Šabac',
  'Smederevo',
  'Smederevska Palanka',
  'Sombor',
  'Sremska Mitrovica',
  'Stara Pazova',
  'Subotica',
  'Svilajnac',
  'Trstenik',
  'Užice',
  'Valjevo',
  'Vranje',
  'Vrbas',
  'Vršac',
  'Zaječar',
  'Zrenjanin',
];

export const isOpenCountry = (code: string): boolean => open.has(code);

/** Countries and cities from which players choose when they register. */
export function countriesDomain({ api }: Operator): void {
  /** Country of the network from which the players come. "" when it is not known. */
  let networkCountry = 'RS';

  const named = (codes: string[], language: string) => {
    const names = new Intl.DisplayNames(toDateLocale(language), {
      type: 'region',
    });
    return Object.fromEntries(codes.map((code) => [code, names.of(code)]));
  };
  /** The names of all countries, by their two letters. */
  api.get('/ovix/account/countries', ({ language }) => named(everywhere.split(' '), language));
  /** The countries from which players can register. */
  api.get('/ovix/account/countries/open', ({ language }) => named([...open], language));
  /** The country of the visitor's network. */
  api.get('/ovix/account/countries/here', () => ({ countryCode: networkCountry }));
  /** The cities of a country. */
  api.get('/ovix/account/countries/:country/cities', ({ params }) =>
    params['country'] === 'RS' ? citiesOfSerbia.map((city) => ({ city })) : [],
  );

  api.control('geo-ip', 'set', (body) => {
    networkCountry = text(body, 'country');
  });
}
