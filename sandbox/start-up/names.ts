import { textOf } from '../../app/platform/base/configuration/settings.ts';
import type { PageTags, SchemaResource } from '../../app/platform/start-up/page-tags.ts';
import { getRouteTranslations } from '../../app/platform/base/page/route-words.ts';
import { toUrlSegment } from '../../app/platform/base/page/url-segment.ts';
import { tournamentPlans } from '../casino/tournament-plans.ts';
import { text } from '../server/fields.ts';
import { inLanguage, type Localised } from '../server/localised.ts';
import type { Operator } from '../operator.ts';
import { sportNames } from './sport-names.ts';

/** Tags that the prematch offer groups matches by. A tag without a name shows its code. */
const promoTags: Record<string, Localised> = {
  DERBI: { sr: 'Derbi kola', en: 'Derby of the round' },
};

type Tags = Record<'title' | 'description', Localised>;

/** Path in route words → tags of that page and of all pages below it. */
const pages: Record<string, Tags> = {
  '': {
    title: { sr: 'Sportsko klađenje i kazino', en: 'Sports betting and casino' },
    description: {
      sr: 'Kvote za 18 sportova, klađenje uživo i kazino na jednom mestu.',
      en: 'Odds on 18 sports, live betting and casino in one place.',
    },
  },
  offer: {
    title: { sr: 'Sportska ponuda i kvote', en: 'Sports offer and odds' },
    description: {
      sr: 'Aktuelna ponuda mečeva sa kvotama za sva veća takmičenja.',
      en: 'Current matches with odds on all major competitions.',
    },
  },
  'offer/bonus-offer': {
    title: { sr: 'Bonus tip', en: 'Bonus tip' },
    description: {
      sr: 'Mečevi sa uvećanim kvotama.',
      en: 'Matches with better odds.',
    },
  },
  'offer/top-offer': {
    title: { sr: 'Top mečevi', en: 'Top matches' },
    description: {
      sr: 'Najvažniji mečevi u ponudi, po sportovima.',
      en: 'The biggest matches of the offer, by sport.',
    },
  },
  'offer/next-offer': {
    title: { sr: 'Uskoro počinju', en: 'Starting soon' },
    description: {
      sr: 'Mečevi na koje se još može kladiti pre početka.',
      en: 'The last chance to bet before these matches begin.',
    },
  },
  'live-offer': {
    title: { sr: 'Klađenje uživo', en: 'Live betting' },
    description: {
      sr: 'Mečevi koji se upravo igraju: rezultati i kvote koji se menjaju iz sekunde u sekundu.',
      en: 'Matches being played right now, with scores and odds that change by the second.',
    },
  },
  'live-offer/live-upcoming': {
    title: { sr: 'Uskoro uživo', en: 'Upcoming live' },
    description: {
      sr: 'Mečevi koji uskoro počinju i na koje ćete moći da se kladite uživo.',
      en: 'Matches that begin soon, with live betting.',
    },
  },
  'live-multiview': {
    title: { sr: 'Više mečeva uživo', en: 'Several live matches' },
    description: {
      sr: 'Izabrani mečevi uživo jedan pored drugog, sa rezultatima i kvotama.',
      en: 'Live matches of your choice beside each other, with scores and odds.',
    },
  },
  'live-favorites': {
    title: { sr: 'Omiljeni mečevi uživo', en: 'Favourite live matches' },
    description: {
      sr: 'Mečevi koje ste označili zvezdicom, čim počnu.',
      en: 'The matches that you have marked with a star, as soon as they begin.',
    },
  },
  'live-special': {
    title: { sr: 'Meč uživo', en: 'Live match' },
    description: {
      sr: 'Sve kvote, tok i statistika jednog meča uživo.',
      en: 'All odds, the course and the statistics of one live match.',
    },
  },
  'lobby-classic': {
    title: { sr: 'Kazino igre', en: 'Casino games' },
    description: {
      sr: 'Slotovi, džekpotovi i nove igre. Mnoge možete isprobati besplatno.',
      en: 'Slots, jackpots and new games. Many of them free to try.',
    },
  },
  'lobby-live': {
    title: { sr: 'Kazino uživo', en: 'Live casino' },
    description: {
      sr: 'Rulet i bakara, danju i noću.',
      en: 'Roulette and baccarat, day and night.',
    },
  },
  'lobby-live;lobbyCode=LIVE_VIP': {
    title: { sr: 'VIP stolovi', en: 'VIP tables' },
    description: {
      sr: 'Rulet i bakara uživo za VIP stolovima.',
      en: 'Live roulette and baccarat at the VIP tables.',
    },
  },
  'lobby-virtual': {
    title: { sr: 'Virtuelne igre', en: 'Virtual games' },
    description: {
      sr: 'Trke pasa i brze igre, bez čekanja.',
      en: 'Dog races and quick games, without waiting.',
    },
  },
  'lobby-unified': {
    title: { sr: 'Sve kazino igre', en: 'All casino games' },
    description: {
      sr: 'Slotovi, stolovi uživo i virtuelne igre u jednom lobiju.',
      en: 'Slots, live tables and virtual games in one lobby.',
    },
  },
  'lobby-game': {
    title: { sr: 'Kazino igra', en: 'Casino game' },
    description: {
      sr: 'Većinu kazino igara možete i besplatno da isprobate.',
      en: 'Most casino games can also be tried for free.',
    },
  },
  esport: {
    title: { sr: 'Esport klađenje', en: 'Esports betting' },
    description: {
      sr: 'Kvote i prenosi za najveće turnire u video-igrama.',
      en: 'Odds and streams of the biggest tournaments in video games.',
    },
  },
  tournaments: {
    title: { sr: 'Kazino turniri', en: 'Casino tournaments' },
    description: {
      sr: 'Turniri sa nagradnim fondom, rang liste i pravila.',
      en: 'Tournaments with prize funds, rankings and rules.',
    },
  },
  results: {
    title: { sr: 'Rezultati', en: 'Results' },
    description: {
      sr: 'Rezultati završenih mečeva po sportovima i danima.',
      en: 'Results of finished matches by sport and day.',
    },
  },
  registration: {
    title: { sr: 'Registracija', en: 'Registration' },
    description: { sr: 'Otvorite nalog za par minuta.', en: 'Open an account in a few minutes.' },
  },
  login: {
    title: { sr: 'Prijava', en: 'Log in' },
    description: { sr: 'Prijavite se na svoj nalog.', en: 'Log in to your account.' },
  },
  ticket: {
    title: { sr: 'Tiket', en: 'Ticket' },
    description: { sr: 'Vaši tipovi, uplata i mogući dobitak.', en: 'Your picks, stake and win.' },
  },
  'ticket-status': {
    title: { sr: 'Provera tiketa', en: 'Ticket check' },
    description: {
      sr: 'Unesite ili skenirajte broj tiketa i saznajte da li je dobitan.',
      en: 'Enter or scan the number of a ticket and learn whether it has won.',
    },
  },
  'express-ticket-status': {
    title: { sr: 'Provera ekspres tiketa', en: 'Express ticket check' },
    description: {
      sr: 'Pronađite sačuvan ekspres tiket po šifri i uplatite ga.',
      en: 'Find a saved express ticket by its code, and place it.',
    },
  },
  'external-link/promo-page': {
    title: { sr: 'Promocije i bonusi', en: 'Promotions and bonuses' },
    description: {
      sr: 'Bonus dobrodošlice, nagradne trke i sve što trenutno dajemo povrh kvota.',
      en: 'Welcome bonus, prize races and everything that we add to the odds right now.',
    },
  },
  'external-link/help': {
    title: { sr: 'Pomoć', en: 'Help' },
    description: {
      sr: 'Odgovori na najčešća pitanja o nalogu, uplatama, tiketima i kazinu.',
      en: 'Answers to frequent questions on account, payments, tickets and casino.',
    },
  },
  'external-link/way-of-payin': {
    title: { sr: 'Načini uplate', en: 'Ways to pay in' },
    description: {
      sr: 'Kartica, IPS, uplatno mesto: limiti i vreme za svaki način uplate.',
      en: 'Card, IPS, betting shop: limits and times of every way to pay in.',
    },
  },
  'external-link/video-tutorials': {
    title: { sr: 'Video uputstva', en: 'Video tutorials' },
    description: {
      sr: 'Kratka uputstva za tiket, uplatu i cash-out.',
      en: 'Short lessons on tickets, payments and cash-out.',
    },
  },
  'external-link/contact': {
    title: { sr: 'Kontakt', en: 'Contact' },
    description: {
      sr: 'Telefon, e-pošta i prigovori: kako da dođete do naše podrške.',
      en: 'Telephone, e-mail and complaints: how to reach our support.',
    },
  },
  'external-link/responsible-betting': {
    title: { sr: 'Odgovorno klađenje', en: 'Responsible betting' },
    description: {
      sr: 'Limiti, pauza i samoisključenje: kako da klađenje ostane igra.',
      en: 'Limits, breaks and self-exclusion: how betting stays a game.',
    },
  },
  'external-link/registration-general-conditions': {
    title: { sr: 'Opšti uslovi', en: 'Terms and conditions' },
    description: {
      sr: 'Uslovi pod kojima se otvara nalog, uplaćuje i igra.',
      en: 'The conditions for accounts, payments and play.',
    },
  },
  'external-link/game-rules': {
    title: { sr: 'Pravila igre', en: 'Game rules' },
    description: {
      sr: 'Kako se obračunavaju tiketi, sport po sport.',
      en: 'How tickets are settled, sport by sport.',
    },
  },
  'external-link/about-us': {
    title: { sr: 'O nama', en: 'About us' },
    description: { sr: 'Ko smo i na šta pazimo.', en: 'Who we are and what we care about.' },
  },
  'external-link/jackpot': {
    title: { sr: 'Džekpot', en: 'Jackpot' },
    description: {
      sr: 'Kako rastu i kako se osvajaju džekpotovi.',
      en: 'How the jackpots grow and how they are won.',
    },
  },
  'external-link/politician': {
    title: { sr: 'Ko je funkcioner', en: 'Who is politically exposed' },
    description: {
      sr: 'Koga zakon smatra funkcionerom i šta to znači za njegov nalog.',
      en: 'Whom the law calls politically exposed, and what it means for his account.',
    },
  },
  'external-link/cookies-policy': {
    title: { sr: 'Politika kolačića', en: 'Cookie policy' },
    description: {
      sr: 'Koje kolačiće koristimo, zašto, i kako da ih odbijete.',
      en: 'Which cookies we use, why, and how to refuse them.',
    },
  },
  'external-link/career': {
    title: { sr: 'Karijera', en: 'Careers' },
    description: {
      sr: 'Otvorena mesta u podršci, trejdingu i poslovnicama.',
      en: 'Open positions in support, trading and shops.',
    },
  },
  blog: {
    title: { sr: 'Blog', en: 'Blog' },
    description: {
      sr: 'Kratki tekstovi o kvotama, sportu i novcu.',
      en: 'Short texts on odds, sport and money.',
    },
  },
  'external-link/promoblog': {
    title: { sr: 'Blog', en: 'Blog' },
    description: {
      sr: 'Kratki tekstovi o kvotama, sportu i novcu.',
      en: 'Short texts on odds, sport and money.',
    },
  },
  promo: {
    title: { sr: 'Promocija', en: 'Promotion' },
    description: {
      sr: 'Uslovi i nagrade aktuelne promocije.',
      en: 'Conditions and prizes of a current promotion.',
    },
  },
  'promo/welcome': {
    title: { sr: 'Bonus dobrodošlice', en: 'Welcome bonus' },
    description: {
      sr: 'Udvostručujemo prvu uplatu do 5.000 dinara.',
      en: 'We double your first payment, up to 5,000 dinars.',
    },
  },
  'promo/autumn-race': {
    title: { sr: 'Jesenja trka', en: 'Autumn race' },
    description: {
      sr: 'Igrajte slotove, skupljajte poene i osvojite deo od 500.000 dinara.',
      en: 'Play slots, collect points and win a part of 500,000 dinars.',
    },
  },
  'promo/combo': {
    title: { sr: 'Bonus na kombinaciju', en: 'Bonus for combinations' },
    description: {
      sr: 'Do 15% više na dobitak, bez prijave.',
      en: 'Up to 15% more on your win, without signing up.',
    },
  },
  'game-description': {
    title: { sr: 'Opis igara', en: 'Game descriptions' },
    description: {
      sr: 'Šta koja igra znači, sport po sport.',
      en: 'What each bet means, sport by sport.',
    },
  },
  'bet-places': {
    title: { sr: 'Uplatna mesta', en: 'Betting shops' },
    description: {
      sr: 'Adrese i radno vreme svih uplatnih mesta.',
      en: 'Addresses and opening hours of all betting shops.',
    },
  },
};

const sportPages: Record<string, Localised> = {
  offer: { sr: 'kvote i ponuda', en: 'odds and offer' },
  'live-offer': { sr: 'klađenje uživo', en: 'live betting' },
};

/** Words of the structured data that search engines read. */
const schema = {
  context: 'https://schema.org',
  page_type: 'WebPage',
  publisher_type: 'Organization',
  breadcrumb_type: 'BreadcrumbList',
  list_item_type: 'ListItem',
  image_type: 'ImageObject',
  image_width: 512,
  image_height: 512,
};

export function namesDomain({ api, configuration }: Operator): void {
  let siteMessage: Localised = {};

  /** The sports with their names. */
  api.get('/ovix/sports.json', ({ language }) => sportNames(language));
  /**
   * Title and description of pages, by their path. Those of "en/offer" also count for the pages below it that have none
   * of their own.
   */
  api.get('/ovix/page-tags.json', ({ language }) =>
    pageTags(language, textOf('company', configuration)),
  );
  /** The names of the tags that group matches of the offer. */
  api.get('/ovix/promo-tags.json', ({ language }) =>
    Object.fromEntries(
      Object.entries(promoTags).map(([code, name]) => [code, inLanguage(name, language)]),
    ),
  );
  /** A message for everybody, by language. Empty while there is none. */
  api.get('/ovix/site-message.json', () => siteMessage);

  /** What search engines read about the site. The `resourceId` is `schemaMarkupResourceId` in the configuration. */
  api.get('/ovix/getResource.json', ({ query, headers }): SchemaResource | null =>
    query.get('resourceId') === textOf('schemaMarkupResourceId', configuration)
      ? { ...schema, image_url: `http://${headers.host}/assets/logo/app-icon.svg` }
      : null,
  );

  api.control('message', 'set', (body) => {
    siteMessage = { sr: text(body, 'sr', 500), en: text(body, 'en', 500) };
  });
}

function pageTags(language: string, company: string): Record<string, PageTags> {
  const words = getRouteTranslations(language);
  const title = (subject: string) => `${subject} | ${company}`;
  const tags: Record<string, PageTags> = {};
  for (const [key, page] of Object.entries(pages)) {
    const path = key.split('/').map((word) => words[word] ?? word);
    tags[[language, ...path].filter(Boolean).join('/')] = {
      title: title(inLanguage(page.title, language)),
      description: inLanguage(page.description, language),
    };
  }
  for (const [key, subject] of Object.entries(sportPages)) {
    for (const { sportTypeCode, name, shortName } of sportNames(language)) {
      const path = [language, words[key], toUrlSegment(shortName ?? name), sportTypeCode];
      tags[path.join('/')] = {
        title: title(`${name}: ${inLanguage(subject, language)}`),
        description: inLanguage(pages[key].description, language),
      };
    }
  }
  for (const { id, name } of tournamentPlans) {
    tags[[language, words['tournament'], id].join('/')] = {
      title: title(inLanguage(name, language)),
      description: inLanguage(pages['tournaments'].description, language),
    };
  }
  return tags;
}
