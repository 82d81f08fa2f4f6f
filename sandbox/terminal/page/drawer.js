/* For the staff: every message between terminal and client, and buttons that send each kind. */
import { button, coverPress, element, find } from './elements.js';
import { say } from './texts.js';

const mostLines = 200;
const lines = [];

const match = {
  sport: 'fudbal',
  sportId: 'S',
  specialWord: 'special',
  matchHomeAway: 'home-v-away',
  matchCode: 1,
};
const samples = [
  { type: 'VERSION_INFO', value: '9.9.9' },
  { type: 'AUTH', sessionId: 'unknown', utkn: 'unknown' },
  { type: 'OFFER_SEARCH_QUERY', value: 'partizan' },
  { type: 'TICKET_PAYIN', value: '300' },
  { type: 'OPEN_LIVE_SPECIAL', value: match },
  { type: 'TOOLBAR_SLOT_CHANGE', value: { url: '', type: 'RESULTS' } },
  { type: 'AUTH_NOTIFICATION', value: {} },
];
const malformed = [
  { type: 'AUTH', sessionId: 'without utkn' },
  { type: 'OPEN_LIVE_SPECIAL', value: { sport: '../../..' } },
  { type: 'TOOLBAR_SLOT_CHANGE' },
  { type: 'TICKET_PAYIN', value: { amount: 1 } },
  { type: 'NO_SUCH_TYPE' },
  { origin: 'OFFER_IFRAME', type: 'OFFER_SEARCH_QUERY', value: 'own origin' },
];

export function addToDrawer(direction, { sessionId, rtkn: _rtkn, utkn: _utkn, ...message }) {
  // Tokens are not shown.
  const text = JSON.stringify(sessionId ? { ...message, sessionId: '…' } : message);
  lines.unshift(`${new Date().toLocaleTimeString('sr-Latn-RS')} ${direction} ${text}`);
  lines.length = Math.min(lines.length, mostLines);
  const list = find('#drawer ol');
  if (list) drawLines(list);
}

/** The messages tell what a customer has searched and staked, so the next one must not find them. */
export function emptyDrawer() {
  lines.length = 0;
  find('#drawer').hidden = true;
}

const drawLines = (list) => list.replaceChildren(...lines.map((line) => element('li', {}, line)));

const senders = (messages, send) =>
  messages.map((message) =>
    button(
      'btn btn--line',
      () => send(message),
      `${message.type} ${JSON.stringify(message.value) ?? ''}`,
    ),
  );

export function openDrawer(send, printer) {
  const drawer = find('#drawer');
  const list = element('ol');
  drawLines(list);
  drawer.hidden = !drawer.hidden;
  drawer.replaceChildren(
    element(
      'header',
      {},
      element('h2', {}, say('service')),
      button('btn btn--quiet', closeDrawer, say('close')),
    ),
    drawPrinter(printer),
    element('div', {}, ...senders(samples, send)),
    element('div', {}, ...senders(malformed, send)),
    list,
  );
}

function closeDrawer() {
  coverPress();
  find('#drawer').hidden = true;
}

/** The staff put paper in, and take the slips that customers have left behind. */
function drawPrinter(printer) {
  const { hasPaper, setPaper, waitingSlips, print } = printer;
  const place = element('div');
  const changePaper = () => {
    setPaper(!hasPaper());
    place.replaceWith(drawPrinter(printer));
  };
  const printSlip = (slip) => {
    find('#drawer').hidden = true;
    print(slip);
  };
  place.append(
    button('btn btn--line', changePaper, say(hasPaper() ? 'paperOut' : 'newPaper')),
    ...(hasPaper() ? waitingSlips : []).map((slip) =>
      button('btn btn--line', () => printSlip(slip), `${say('printSlip')} ${slip.code}`),
    ),
  );
  return place;
}
