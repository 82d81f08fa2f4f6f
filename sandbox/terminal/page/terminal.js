/* The program of a betting-shop terminal. The client stands in its frame, and all around it works by touch. */
import { button, closeDialog, coverPress, element, find, icon, showDialog } from './elements.js';
import { closeKeyboards, openLetters, openNumbers } from './keyboards.js';
import { addToDrawer, emptyDrawer, openDrawer } from './drawer.js';
import { drawSlip } from './slip.js';
import { day, money, say, time, weekday } from './texts.js';

const { lang } = document.documentElement;
const settings = new URLSearchParams(location.search);
/** Seconds without a touch until the terminal asks, and from then until it starts anew. */
const idle = { asks: Number(settings.get('idle') ?? 60), ends: 10 };
/** A client that does not report ready within this time is started again, and then has longer. */
const startMs = 20_000;
const version = '3.2.1';

const slots = [
  { name: 'offer', type: 'BETTING_PREMATCH', url: lang === 'sr' ? 'sr/ponuda' : `${lang}/offer` },
  { name: 'live', type: 'BETTING_LIVE', url: lang === 'sr' ? 'sr/uzivo' : `${lang}/live-offer` },
  { name: 'results', type: 'RESULTS', url: lang === 'sr' ? 'sr/rezultati' : `${lang}/results` },
];

/** The number of this terminal. It stays after a reload, so that slips which waited for paper still come. */
const terminal = (sessionStorage.terminal ??= String(
  crypto.getRandomValues(new Uint32Array(1))[0],
));
let frame;
let startTimer;
let failedStarts = 0;
let isReady = false;
let card;
let player;
let chosenSlot = slots[0];
/** The slot to which the page in the frame belongs. */
let shownSlot = slots[0];
/** A running match that opens as soon as the live offer stands. */
let awaitedMatch;
/** Undefined while nobody has touched the fresh terminal and no card is in. */
let lastTouch;
let hasPaper = true;
/** The owner of the last card, and when it was last in the reader. */
let customer;
/** For this long the terminal still prints for a customer who has taken his card out. */
const leavingMs = 30_000;
/** The tickets that the operator has told of. */
const soldTickets = new Set();
const waitingSlips = [];

/** Asks the operator. */
async function ask(verb, body = {}) {
  const answer = await fetch(`/control/terminal/${verb}`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify(body),
  });
  if (!answer.ok) throw new Error(`${verb}: ${answer.status}`);
  return answer.json();
}

/** For what the operator must learn in any case: without an answer it is told again. */
async function tell(verb, body) {
  try {
    await ask(verb, body);
  } catch {
    setTimeout(tell, 2000, verb, body);
  }
}

function send(message) {
  const whole = { origin: 'KIOSK', ...message };
  addToDrawer('→', whole);
  frame.contentWindow.postMessage(whole, location.origin);
}

function startFrame() {
  // A slow client is started again while a card may be in. Its owner may have left.
  lastTouch = card && Date.now();
  closeKeyboards();
  closeDialog();
  awaitedMatch = undefined;
  isReady = false;
  chosenSlot = shownSlot = slots[0];
  drawSlots();
  frame?.remove();
  find('#waiting').hidden = false;
  find('#waiting p').textContent = say('starting');
  frame = element('iframe', { src: `/${lang}/kiosk`, title: document.title });
  frame.onload = () => {
    try {
      noticeTouches(frame.contentWindow);
      closeKeyboardsAfterUse(frame.contentWindow);
      followPages(frame.contentWindow);
    } catch {
      // Without an answer of the operator the browser shows its own page there. `refresh` goes on.
    }
  };
  find('#place').replaceChildren(frame);
  clearTimeout(startTimer);
  startTimer = setTimeout(
    () => {
      find('#waiting p').textContent = say('slow');
      failedStarts++;
      startTimer = setTimeout(startFrame, startMs / 4);
    },
    startMs * (1 + failedStarts),
  );
}

const handlers = {
  INITIALIZATION_FINISHED() {
    clearTimeout(startTimer);
    failedStarts = 0;
    isReady = true;
    coverPress();
    find('#waiting').hidden = true;
    send({ type: 'VERSION_INFO', value: version });
    handOver();
    if (chosenSlot !== slots[0]) openSlot();
  },
  OPEN_OFFER_SEARCH_KEYBOARD: (text) =>
    openLetters(text ?? '', (value) => send({ type: 'OFFER_SEARCH_QUERY', value })),
  OPEN_TICKET_PAYIN_KEYBOARD: (stake) =>
    openNumbers(stake, (value) => send({ type: 'TICKET_PAYIN', value })),
  LIVE_SPECIAL_NAVIGATION({ specialData }) {
    choose(slots[1]);
    awaitedMatch = specialData;
  },
  LIVE_OFFER_READY() {
    if (awaitedMatch) send({ type: 'OPEN_LIVE_SPECIAL', value: awaitedMatch });
    awaitedMatch = undefined;
  },
};

addEventListener('message', ({ source, origin, data }) => {
  if (source !== frame?.contentWindow || origin !== location.origin) return;
  if (data?.origin !== 'OFFER_IFRAME') return;
  addToDrawer('←', data);
  handlers[data.messageType]?.(data.value);
});

/**
 * The client only asks for a keyboard. Like that of a phone, it closes when something else in the client is
 * tapped or gets the focus, such as a message. A tapped field asks for its keyboard right after.
 */
function closeKeyboardsAfterUse(window) {
  for (const kind of ['click', 'focusin']) {
    window.addEventListener(kind, closeKeyboards, { capture: true, passive: true });
  }
}

function openSlot() {
  const { url, type } = chosenSlot;
  send({ type: 'TOOLBAR_SLOT_CHANGE', value: { url, type } });
}

function choose(slot) {
  closeKeyboards();
  awaitedMatch = undefined;
  chosenSlot = slot;
  drawSlots();
  // A client that still starts hears of the slot when it is ready.
  if (isReady) openSlot();
}

/** A banner or the way back can lead to the page of another slot, without a tap on the bar. */
function followPages({ navigation, location }) {
  navigation?.addEventListener('currententrychange', () => {
    const [, , , word] = location.pathname.split('/');
    const isOpen = ({ name, url }) => url.endsWith(`/${word}`) || word.startsWith(`${name}-`);
    const slot = word ? slots.find(isOpen) : slots[0];
    // While the page of a tapped slot is on its way, the address is still that of the page before.
    if (!slot || slot === shownSlot) return;
    chosenSlot = shownSlot = slot;
    drawSlots();
  });
}

const liveMatches = element('b');
/** The buttons stay, because one that is replaced under the finger loses the tap. */
const slotButtons = slots.map((slot) =>
  button(
    '',
    () => choose(slot),
    icon(`icon-default-l icon-${slot.name === 'results' ? 'calendar' : slot.name}`),
    say(slot.name),
    ...(slot.name === 'live' ? [liveMatches] : []),
  ),
);

function drawSlots() {
  for (const [place, slot] of slots.entries()) {
    slotButtons[place].classList.toggle('selected', slot === chosenSlot);
  }
}

/* ---- Card and money */

function handOver() {
  if (card) send({ type: 'AUTH', ...card });
}

/**
 * A message with a button. `kind` gives the colour of its mark; the texts are named as in texts.js, unless the
 * operator gives his `reason`. `more` are further buttons.
 */
function showMessage({ kind, mark, title, about, reason, answer, act, more = [] }) {
  showDialog(
    element(
      'div',
      { className: 'terminal-message' },
      element('span', { className: `alert-mark alert-${kind}` }, icon(`icon-${mark}`)),
      element('h2', {}, say(title)),
      element('p', {}, reason ?? say(about)),
      button('btn btn--big btn--main btn--wide', act, say(answer)),
      ...more,
    ),
  );
}

const ejectButton = () => button('btn btn--big btn--line btn--wide', ejectCard, say('eject'));

/** What the customer has put in comes out again. */
function tellFailure(about) {
  const text = { title: 'failed', about, answer: 'close' };
  showMessage({ kind: 'error', mark: 'alert', ...text, act: closeDialog });
}

/** The operator says why he does not take it. */
function tellRefusal(title, reason) {
  const text = { title, reason, answer: 'close' };
  showMessage({ kind: 'warning', mark: 'alert', ...text, act: closeDialog });
}

async function openReader() {
  const cards = card ? [] : await ask('cards');
  const notes = [200, 500, 1000, 2000, 5000];
  showDialog(
    element(
      'div',
      { className: 'terminal-message' },
      element('h2', {}, card ? say('notes') : say('reader')),
      ...(card ? [] : [element('p', {}, say('readerAbout'))]),
      card
        ? element(
            'div',
            { className: 'terminal-choice notes' },
            ...notes.map((amount) =>
              button('', () => takeNote(amount), amount.toLocaleString('sr-Latn-RS')),
            ),
          )
        : element(
            'div',
            { className: 'terminal-choice' },
            ...cards.map(({ username, about }) =>
              button(
                '',
                () => insertCard(username),
                element('b', {}, username),
                element('small', {}, about),
              ),
            ),
          ),
      ...(card ? [ejectButton()] : []),
      button('btn btn--big btn--quiet btn--wide', closeDialog, say('close')),
    ),
  );
}

async function insertCard(username) {
  closeDialog();
  let answer;
  try {
    answer = await ask('insert-card', { player: username, terminal });
  } catch {
    return tellFailure('cardBack');
  }
  if (answer.reason) return tellRefusal('cardRefused', answer.reason);
  card = answer;
  customer = undefined;
  handOver();
  await refresh();
}

function ejectCard() {
  const session = card?.sessionId;
  card = player = undefined;
  startFrame();
  emptyDrawer();
  drawPlayer();
  // A customer who is gone must not stay logged in.
  if (session) void tell('eject-card', { session });
}

async function takeNote(amount) {
  let reason;
  try {
    ({ reason } = await ask('take-note', { session: card.sessionId, amount }));
  } catch {
    return tellFailure('noteBack');
  }
  if (reason) return tellRefusal('noteRefused', reason);
  send({ type: 'AUTH_NOTIFICATION', value: { notificationType: 'PAYIN', amount } });
  await refresh();
}

function drawPlayer() {
  find('#player').replaceChildren(
    ...(player
      ? [
          element('small', {}, player.name),
          element('b', {}, `${money(player.balance)} `, element('small', {}, 'RSD')),
        ]
      : [element('b', {}, say('insert'))]),
  );
}

/* ---- Printer */

function setPaper(isThere) {
  hasPaper = isThere;
  if (hasPaper) closeDialog();
  printNext();
}

/**
 * With the code and the PIN on it, a slip is for its owner alone. One that he has left behind waits until his card
 * is in again, or until the staff take it.
 */
function printNext() {
  const isHere = customer && Date.now() - customer.seen < leavingMs;
  const slip = isHere && waitingSlips.find(({ player: owner }) => owner === customer.uuid);
  if (!slip || find('#dialog').hasChildNodes()) return;
  if (hasPaper) print(slip);
  else if (card) {
    const text = { title: 'noPaper', about: 'noPaperAbout', answer: 'newPaper' };
    const act = () => setPaper(true);
    showMessage({ kind: 'warning', mark: 'printer', ...text, act, more: [ejectButton()] });
  }
}

function print(slip) {
  waitingSlips.splice(waitingSlips.indexOf(slip), 1);
  void tell('slip-printed', { ticket: slip.uuid });
  showDialog(
    element(
      'div',
      { className: 'terminal-message' },
      element('span', { className: 'alert-mark alert-success' }, icon('icon-printer')),
      element('h2', {}, say('printed')),
      element('p', {}, say('printedAbout')),
      element(
        'dl',
        {},
        element('dt', {}, say('paid')),
        element('dd', {}, money(slip.stake)),
        // The card may be out already.
        ...(player?.uuid === slip.player
          ? [element('dt', {}, say('balance')), element('dd', {}, money(player.balance))]
          : []),
      ),
      button(
        'btn btn--big btn--main btn--wide',
        () => {
          closeDialog();
          printNext();
        },
        say('next'),
      ),
    ),
    element(
      'div',
      { className: 'terminal-printer' },
      element('div', { className: 'scroll-y' }, drawSlip(slip)),
    ),
  );
}

let isCutOff = false;
/** A lost answer does not matter, because the terminal asks every second. */
async function refresh() {
  try {
    await readNews();
    if (isCutOff && !isReady) {
      failedStarts = 0;
      startFrame();
    }
    isCutOff = false;
  } catch {
    isCutOff = true;
    if (!isReady) find('#waiting p').textContent = say('failed');
  }
}

async function readNews() {
  const session = card?.sessionId;
  const news = await ask('news', { terminal, session, address: location.origin });
  liveMatches.textContent = news.liveMatches || '';
  // The card may have been changed since, and its owner must not see the name of another customer.
  if (session === card?.sessionId) {
    player = news.player ?? undefined;
    // When the operator has ended the session, the customer puts his card in again. His picks stay.
    if (!player) card = undefined;
    else customer = { uuid: player.uuid, seen: Date.now() };
  }
  drawPlayer();
  find('#clock').replaceChildren(
    element('b', {}, time(news.now)),
    element('small', {}, `${weekday(news.now)} ${day(news.now)}`),
  );
  const newSlips = news.slips.filter(({ uuid }) => !soldTickets.has(uuid));
  for (const { uuid } of newSlips) soldTickets.add(uuid);
  waitingSlips.push(...newSlips);
  if (newSlips.length > 0) closeKeyboards();
  printNext();
}

/* ---- Nobody there */

function noticeTouches(window) {
  for (const kind of ['pointerdown', 'keydown', 'wheel']) {
    window.addEventListener(kind, () => (lastTouch = Date.now()), { capture: true, passive: true });
  }
}

let isAsking = false;
function watchIdle() {
  if (lastTouch === undefined) return;
  const seconds = (Date.now() - lastTouch) / 1000;
  if (seconds < idle.asks) {
    if (isAsking) closeDialog();
    isAsking = false;
  } else if (seconds >= idle.asks + idle.ends) {
    isAsking = false;
    ejectCard();
    customer = undefined;
  } else if (!isAsking) {
    isAsking = true;
    // Any touch answers this question, also one beside the button.
    const text = { title: 'still', about: 'stillAbout', answer: 'goOn' };
    showMessage({ kind: 'info', mark: 'clock', ...text, act: () => undefined });
  }
}

find('#reader').onclick = () => openReader().catch(() => tellFailure('tryAgain'));
const printer = { hasPaper: () => hasPaper, setPaper, waitingSlips, print };
find('#service').onclick = () => openDrawer(send, printer);
find('#service').setAttribute('aria-label', say('service'));
document.documentElement.classList.toggle(
  'theme-dark',
  matchMedia('(prefers-color-scheme: dark)').matches,
);
noticeTouches(window);
// The browser's back button can bring this page back as it was left, with a card in the reader.
addEventListener('pageshow', ({ persisted }) => persisted && location.reload());
find('#slots').append(...slotButtons);
startFrame();
drawPlayer();
void refresh();
setInterval(refresh, 1000);
setInterval(watchIdle, 500);
