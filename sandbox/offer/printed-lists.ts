import { NO_SPECIAL_VALUE } from '../../app/platform/offer/special-value.ts';
import type { Operator } from '../operator.ts';
import type { Call, Content } from '../server/api.ts';
import { inLanguage, timePlace, type Localised } from '../server/localised.ts';
import { escape, standInPage } from '../server/stand-in-page.ts';
import { sportNames } from '../start-up/sport-names.ts';
import { leagueName } from './competitions.ts';
import { tipTypesOf } from './markets.ts';
import type { OfferedMatch } from './offered-match.ts';

const day = 24 * 60 * 60 * 1000;
const daily = { sr: 'Dnevna lista', en: 'Daily list' };
const additions = { sr: 'Dopuna', en: 'Additions' };

/** The outside pages with the offer of the betting shops, to print. */
export function printedLists({ clock, offer, outside }: Operator): void {
  outside.open('frames', '/content/lists/daily', '/content/lists/additions');
  outside.get('/content/lists/daily', (call) => {
    const end = clock.now() + day;
    return printedList(
      daily,
      offer.all().filter(({ kickOffTime }) => kickOffTime < end),
      call,
    );
  });
  outside.get('/content/lists/additions', (call) =>
    printedList(additions, offer.bonusTips(), call),
  );
}

/** The matches of each sport by kick-off, with the odds of its first market. */
function printedList(title: Localised, matches: OfferedMatch[], { query }: Call): Content {
  const language = query.get('lang') ?? 'en';
  const bySport = Map.groupBy(
    matches.filter(({ hasBegun, isListed }) => isListed && !hasBegun),
    ({ fixture }) => fixture.competition.sport,
  );
  const tables = sportNames(language).flatMap(({ sportTypeCode, name }) => {
    const shown = bySport.get(sportTypeCode);
    return shown ? [`<h2>${escape(name)}</h2>${table(shown, language)}`] : [];
  });
  const styles = `<style>
    table { width: 100%; border-collapse: collapse; }
    td, th { padding: 0.25rem; border-bottom: 1px solid #8d96a6; text-align: right; }
    td:first-child { white-space: nowrap; }
    td:nth-child(3) { text-align: left; }
  </style>`;
  return standInPage(inLanguage(title, language), styles + tables.join(''));
}

function table(matches: OfferedMatch[], language: string): string {
  const [market] = matches[0].sport.markets;
  const picks = market.picks.map(({ caption }) => `<th>${escape(inLanguage(caption, language))}`);
  const rows = matches.map(({ fixture, kickOffTime, odds }) => {
    const { matchCode, home, away, competition } = fixture;
    const kickOff = new Date(kickOffTime).toLocaleString('sr-Latn-RS', {
      day: '2-digit',
      month: '2-digit',
      hour: '2-digit',
      minute: '2-digit',
    });
    const prices = tipTypesOf(market).map((tipType) => {
      const odd = odds[tipType]?.[NO_SPECIAL_VALUE];
      return `<td>${odd ? odd.toFixed(2) : '-'}`;
    });
    const match = `${escape(`${home} - ${away}`)}<br><small>${escape(leagueName(competition, language))}</small>`;
    return `<tr><td>${kickOff}<td>${matchCode}<td>${match}${prices.join('')}`;
  });
  return `<table><tr><th>${inLanguage(timePlace, language)}<th><th>${picks.join('')}${rows.join('')}</table>`;
}
