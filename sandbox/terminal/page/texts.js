/**
 * Supplies the wording and the number, time and date formats for the terminal. Its own texts stand
 * as pairs, Serbian first and English second; the others come from the client's translation file,
 * which is loaded once while this module starts. The page's language decides both the place in the
 * pair and the file to load, so it must be set before the module runs.
 */
const texts = {
  offer: ['Ponuda', 'Offer'],
  live: ['Uživo', 'Live'],
  results: ['Rezultati', 'Results'],
  starting: ['Terminal se pokreće…', 'The terminal is starting…'],
  slow: [
    'Pokretanje traje duže nego inače. Probaćemo ponovo.',
    'The start takes longer than usual. We will try again.',
  ],
  insert: ['Ubacite karticu', 'Insert your card'],
  reader: ['Čitač kartica', 'Card reader'],
  readerAbout: [
    'Izaberite karticu koju ubacujete u čitač.',
    'Choose the card that you put into the reader.',
  ],
  notes: ['Novčanice', 'Banknotes'],
  eject: ['Izvadite karticu', 'Take the card out'],
  close: ['Zatvori', 'Close'],
  failed: ['Nema veze sa operaterom', 'No connection to the operator'],
  tryAgain: ['Pokušajte ponovo za koji trenutak.', 'Please try again in a moment.'],
  cardBack: [
    'Kartica nije prihvaćena i izlazi iz čitača. Pokušajte ponovo za koji trenutak.',
    'Your card was not accepted and comes out again. Please try again in a moment.',
  ],
  cardRefused: ['Uzmite karticu nazad', 'Take your card back'],
  noteRefused: ['Uzmite novčanicu nazad', 'Take your banknote back'],
  noteBack: [
    'Novčanica nije prihvaćena i vraća vam se. Stanje na računu je ostalo isto.',
    'Your banknote was not accepted and comes out again. Your balance has not changed.',
  ],
  letters: ['Slova', 'Letters'],
  space: ['Razmak', 'Space'],
  done: ['Gotovo', 'Done'],
  delete: ['Obriši', 'Delete'],
  printed: ['Uzmite tiket', 'Take your ticket'],
  printedAbout: [
    'Izlazi iz štampača ispod ekrana. Dobitak stiže pravo na Vaš račun.',
    'It comes out of the printer below the screen. A win goes straight to your account.',
  ],
  paid: ['Uplaćeno (RSD)', 'Paid (RSD)'],
  balance: ['Stanje (RSD)', 'Balance (RSD)'],
  next: ['Sledeći tiket', 'Next ticket'],
  noPaper: ['Nema papira u štampaču', 'The printer has no paper'],
  noPaperAbout: [
    'Vaš tiket je uplaćen i sačuvan. Pozovite radnika da stavi papir. Ako izvadite karticu, listić čeka da je ponovo ubacite.',
    'Your ticket is paid and safe. Call the staff to put paper in. If you take your card out, the slip waits until you insert it again.',
  ],
  newPaper: ['Papir je stavljen', 'There is new paper'],
  still: ['Da li ste još tu?', 'Are you still there?'],
  stillAbout: [
    'Bez dodira se terminal uskoro vraća na početak, a kartica izlazi.',
    'Without a touch the terminal soon starts anew, and the card comes out.',
  ],
  goOn: ['Nastavi', 'Go on'],
  shop: ['Kladionica', 'Betting shop'],
  scan: [
    'Skenirajte da pratite tiket. Dobitak stiže na račun kartice kojom je tiket uplaćen, i bez ovog listića.',
    'Scan to follow your ticket. A win goes to the account of the card that has paid for it, also without this slip.',
  ],
  service: ['Servis', 'Service'],
  paperOut: ['Nema papira', 'Out of paper'],
  printSlip: ['Odštampaj listić', 'Print slip'],
};

/** Paper and keyboards name things as the ticket on the screen does. These are the keys of its texts. */
const clientKeys = {
  SINGLE: 'ticket.single',
  NORMAL: 'ticket.combo',
  SYSTEM: 'ticket.system',
  fixed: 'played_ticket.fixed',
  hits: 'ticket.hits',
  matches: 't_confirm.num_of_matches',
  combinations: 'l_t_r_confirm.num_of_combinations',
  maxOdd: 'profile_max_odd',
  stake: 'ticket.stake',
  bonus: 'profile_info.bonus',
  tax: 'profile_t_history.tax',
  maxWin: 'ticket.max_payout',
  upTo: 'ticket.up_to',
  toBonusAccount: 'ticket.to_bonus_account',
};

const { lang } = document.documentElement;
/**
 * Compares exactly: any other value, even "sr-Latn", selects the English half of the pairs.
 */
const isSerbian = lang === 'sr';
/**
 * Modules that import this one wait here, so `say` can answer without a promise. If the request
 * fails or the body is not JSON, they do not run at all.
 */
const answer = await fetch(`/ovix/translations/${lang}.json`);
const clientTexts = await answer.json();

/**
 * A name in `texts` wins over one in `clientKeys`. In Serbian, "live" gives "Uživo"; "stake" has
 * no pair, so it is looked up as "ticket.stake" in the client's texts. A name that neither knows
 * gives undefined, not an error.
 */
export const say = (name) => texts[name]?.[isSerbian ? 0 : 1] ?? clientTexts[clientKeys[name]];
export const inMoney = (name) => `${name} (RSD)`;

/**
 * Takes whole dinars, not hundredths: 1234.5 becomes "1.234,50" in both languages.
 */
export const money = (amount) =>
  amount.toLocaleString('sr-Latn-RS', { minimumFractionDigits: 2, maximumFractionDigits: 2 });

/**
 * Unlike money, an odd has a decimal point and no grouping: 2.5 becomes "2.50".
 */
export const odd = (value) => value.toFixed(2);

/**
 * Keeps times and dates the same whatever time zone the device is set to.
 */
const inBelgrade = { timeZone: 'Europe/Belgrade' };
export const time = (at) =>
  new Date(at).toLocaleTimeString('sr-Latn-RS', {
    hour: '2-digit',
    minute: '2-digit',
    ...inBelgrade,
  });
/**
 * Day before month in both languages, as in "05/03". `more` is spread last, so it can add a part
 * such as the year, or replace a default.
 */
export const day = (at, more = {}) =>
  new Date(at).toLocaleDateString('en-GB', {
    day: '2-digit',
    month: '2-digit',
    ...inBelgrade,
    ...more,
  });
/**
 * Follows the language, unlike `day`, but shares its time zone, so both change at the same
 * midnight: 23:30 UTC on a Sunday is already Monday here.
 */
export const weekday = (at) =>
  new Date(at).toLocaleDateString(isSerbian ? 'sr-Latn-RS' : 'en-GB', {
    weekday: 'short',
    ...inBelgrade,
  });
