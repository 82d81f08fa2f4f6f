import { fillTemplate, hasSpecifiers } from '../../app/platform/offer/display-text.ts';
import type { Fixture } from '../offer/fixtures.ts';
import type { Market } from '../offer/markets.ts';
import { allMarkets, offeredSports } from '../offer/sports.ts';
import { inLanguage, type Localised } from '../server/localised.ts';

/**
 * The texts of a pick. The ticket keeps them as they were at the purchase, even when
 * the market changes later.
 */
export interface PickWords {
  caption: Localised;
  groupName: Localised;
  /** Text in brackets after the caption. */
  specialDisplay?: Localised;
}

const languages = ['sr', 'en'];
/** Templates treat this value as no value. */
const NOTHING = '1=1';

export function inEveryLanguage(textIn: (language: string) => string): Localised {
  return Object.fromEntries(languages.map((language) => [language, textIn(language)]));
}

/** Undefined for a code that no pick of the sport has. An order can contain any number. */
export function marketOf(sport: string, tipType: number): Market | undefined {
  if (!Number.isInteger(tipType) || !(sport in offeredSports)) return undefined;
  return allMarkets(offeredSports[sport]).find(
    ({ number, picks }) => tipType >= number && tipType < number + picks.length,
  );
}

export function pickWords(
  { competition, home, away }: Fixture,
  tipType: number,
  special?: string,
): PickWords {
  const { name, number, picks, lines } = marketOf(competition.sport, tipType)!;
  const fill = (template: Localised, value = special) =>
    inEveryLanguage((language) => {
      const league = inLanguage(competition.name, language);
      return fillTemplate(inLanguage(template, language), value, home, away, league);
    });
  const groupName = fill(name);
  const tellsValue = groupName['en'] !== fill(name, NOTHING)['en'];
  const template = hasSpecifiers(special) ? lines?.specifiers : { en: '%s' };
  return {
    caption: fill(picks[tipType - number].caption, NOTHING),
    groupName,
    specialDisplay: special && template && !tellsValue ? fill(template) : undefined,
  };
}
