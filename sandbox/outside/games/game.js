/* What all games share: the player's money, the texts, and rounds that the operator decides. */

/**
 * The name of the game, its colours, the language, the money, and where the player goes when he leaves. Only the
 * first page at a game's address gets money and key; all others get `closed`, which says so.
 */
export const facts = JSON.parse(document.querySelector('#facts').textContent);

const texts = {
  credit: ['Kredit', 'Credit'],
  fun: ['Zabavni kredit', 'Fun credit'],
  win: ['Dobitak', 'Win'],
  bet: ['Ulog', 'Bet'],
  chip: ['Žeton', 'Chip'],
  less: ['Manji ulog', 'Smaller bet'],
  more: ['Veći ulog', 'Bigger bet'],
  auto: ['Igra sama', 'Play by itself'],
  turbo: ['Brže', 'Faster'],
  noLine: ['Nema veze. Proveravamo Vašu rundu…', 'No connection. Asking about your round…'],
  close: ['Zatvori', 'Close'],
};

export const find = (selector) => document.querySelector(selector);

export function say(name, more = {}) {
  const text = { ...texts, ...more }[name];
  return text?.[facts.language === 'sr' ? 0 : 1] ?? name;
}

/**
 * Writes name, money and colours of the game, and the texts of elements with `data-text`: as content, or as the
 * name of a button with a picture.
 */
export function fillPage(more = {}) {
  document.documentElement.lang = facts.language;
  document.title = facts.name;
  find('h1').textContent = facts.name;
  find('#kind').textContent = say(facts.isReal ? 'credit' : 'fun');
  showCredit(facts.balance);
  for (const element of document.querySelectorAll('[data-text]')) {
    const text = say(element.dataset.text, more);
    if (element.matches('button:has(svg)')) element.setAttribute('aria-label', text);
    else element.textContent = text;
  }
  const [dark, mid, glow] = facts.colours;
  const { style } = document.documentElement;
  style.setProperty('--dark', dark);
  style.setProperty('--mid', mid);
  style.setProperty('--glow', glow);
  if (facts.closed) tellClosed();
  else if (facts.isReal) void followCredit();
}

/** Also after a reload. The client starts the game again. */
function tellClosed() {
  const dialog = document.createElement('dialog');
  dialog.innerHTML = `${facts.closed}<button type="button">${say('close')}</button>`;
  dialog.querySelector('button').onclick = () => location.assign(facts.wayBack);
  document.body.append(dialog);
  dialog.showModal();
}

/** For this long the player reads that he has won a jackpot. */
const jackpotMs = 8000;

export const money = (amount) =>
  amount.toLocaleString('sr-Latn-RS', { minimumFractionDigits: 2, maximumFractionDigits: 2 });

/** How often the credit was written. */
let credits = 0;

/** Without a balance, the operator has not said what the player has. */
export function showCredit(balance) {
  if (balance === undefined) return;
  credits++;
  find('#credit').textContent = money(balance);
}

/** The player may pay in over the game, or play elsewhere. */
async function followCredit() {
  for (;;) {
    await pause(2000);
    if (document.hidden) continue;
    const before = credits;
    const balance = await post('credit', { key: facts.key })
      .then((answer) => (answer.ok ? answer.json() : null))
      .catch(() => null);
    // A round that has ended meanwhile knows it better.
    if (balance !== null && credits === before) showCredit(balance);
  }
}

export const pause = (ms) => new Promise((resolve) => setTimeout(resolve, ms));

/** Also works on addresses without https, which have no `randomUUID`. */
function newId() {
  const digits = [...crypto.getRandomValues(new Uint8Array(16))]
    .map((byte) => byte.toString(16).padStart(2, '0'))
    .join('');
  return digits.replace(/^(.{8})(.{4})(.{4})(.{4})/, '$1-$2-$3-$4-');
}

const post = (path, body) =>
  fetch(`${location.pathname}/${path}`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify(body),
    signal: AbortSignal.timeout(10_000),
  });

/**
 * Plays one round. When the answer is lost, the same round is asked for again, so that no stake is taken
 * twice. Resolves with `message` when the operator has refused it.
 *
 * The stake leaves the credit at once. The game shows the round for `showMs`, and the `balance` after it: the
 * player's balance outside of the game has the win from then on. A free round is one of a gift, without a stake.
 */
export async function playRound(stake, choice, free = false) {
  const body = { key: facts.key, round: newId(), stake, choice, free };
  for (let attempt = 0; ; attempt++) {
    try {
      const answer = await post('rounds', body);
      if (answer.ok || answer.status < 500) {
        hideNote();
        const reply = await answer.json();
        for (const { title, amount } of reply.jackpots ?? []) {
          showNote(`${title}: ${money(amount)}`, jackpotMs);
        }
        if (!answer.ok) return { ...reply, win: 0, balance: undefined };
        if (reply.outcome) showCredit(reply.balance - reply.win);
        return reply;
      }
    } catch {
      // Asked for again below.
    }
    showNote(say('noLine'));
    await pause(Math.min(500 * 2 ** attempt, 5000));
  }
}

export function showNote(text, ms) {
  hideNote();
  const note = document.createElement('div');
  note.id = 'note';
  note.role = 'status';
  note.textContent = text;
  document.body.append(note);
  if (ms) setTimeout(() => note.remove(), ms);
}

export function hideNote() {
  find('#note')?.remove();
}

/** The chosen stake, with its two buttons. */
export class Stake {
  constructor(steps, index, show) {
    this.steps = steps;
    this.index = index;
    const change = (by) => () => {
      this.index = Math.max(0, Math.min(steps.length - 1, this.index + by));
      show(this.value);
    };
    find('#less').onclick = change(-1);
    find('#more').onclick = change(1);
    show(this.value);
  }

  get value() {
    return this.steps[this.index];
  }
}
