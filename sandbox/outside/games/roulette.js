import {
  facts,
  fillPage,
  find,
  hideNote,
  money,
  pause,
  playRound,
  say,
  showCredit,
  showNote,
} from './game.js';
import { drawStake } from './table.js';

const texts = {
  dealer: ['Krupije', 'Dealer'],
  clear: ['Skloni uloge', 'Clear'],
  bets: ['Izvolite uloge', 'Place your bets'],
  closed: ['Ulozi su zatvoreni', 'No more bets'],
  fell: ['Palo je', 'The ball fell on'],
  red: ['Crveno', 'Red'],
  black: ['Crno', 'Black'],
  even: ['Par', 'Even'],
  odd: ['Nepar', 'Odd'],
  low: ['1–18', '1–18'],
  high: ['19–36', '19–36'],
};
const wheelOrder = [
  0, 32, 15, 19, 4, 21, 2, 25, 17, 34, 6, 27, 13, 36, 11, 30, 8, 23, 10, 5, 24, 16, 33, 1, 20, 14,
  31, 9, 22, 18, 29, 7, 28, 12, 35, 3, 26,
];
const reds = [1, 3, 5, 7, 9, 12, 14, 16, 18, 19, 21, 23, 25, 27, 30, 32, 34, 36];
const colour = (ball) => (ball === 0 ? 'green' : reds.includes(ball) ? 'red' : 'black');
const fills = { red: '#c01d2c', black: '#16181d', green: '#1d8a4a' };

/** Field → stake, for the turn that takes bets. */
const bets = new Map();
let isOpen = false;

function drawWheel() {
  const step = 360 / wheelOrder.length;
  const at = (angle, radius) => {
    const turn = ((angle - 90) * Math.PI) / 180;
    return `${radius * Math.cos(turn)} ${radius * Math.sin(turn)}`;
  };
  find('#wheel').innerHTML =
    '<circle r="99" fill="#5b3413"/><circle r="94" fill="#ffdf8a"/>' +
    wheelOrder
      .map((ball, place) => {
        const [from, to] = [(place - 0.5) * step, (place + 0.5) * step];
        return `<path fill="${fills[colour(ball)]}" d="M${at(from, 92)}A92 92 0 0 1 ${at(to, 92)}L${at(to, 60)}A60 60 0 0 0 ${at(from, 60)}Z"/><text transform="rotate(${place * step}) translate(0 -80)">${ball}</text>`;
      })
      .join('') +
    '<circle r="60" fill="#6b3f1a"/><circle r="44" fill="#8a5526"/>';
}

function drawFields() {
  const numbers = [3, 2, 1].flatMap((row) =>
    Array.from({ length: 12 }, (_, column) => column * 3 + row),
  );
  const field = (name, text, look) =>
    `<button type="button" class="${look}" data-field="${name}">${text}</button>`;
  find('#fields').innerHTML =
    field(0, 0, 'green') +
    numbers.map((number) => field(number, number, colour(number))).join('') +
    ['red', 'black', 'even', 'odd', 'low', 'high']
      .map((name) => field(name, say(name, texts), `wide ${fills[name] ? name : ''}`))
      .join('');
  // Upright there is no room for the rows of a table, so the numbers stand in their order.
  for (const number of [0, ...numbers]) {
    find(`[data-field="${number}"]`).style.setProperty('--number', number);
  }
}

function showBets() {
  for (const button of document.querySelectorAll('[data-field]')) {
    button.querySelector('i')?.remove();
    const stake = bets.get(button.dataset.field);
    if (stake) button.insertAdjacentHTML('beforeend', `<i>${stake}</i>`);
  }
  find('#sum').textContent = money(sum());
}

const sum = () => [...bets.values()].reduce((total, stake) => total + stake, 0);

function showLast(balls) {
  find('#last').innerHTML = balls
    .map((ball) => `<li class="${colour(ball)}">${ball}</li>`)
    .join('');
}

async function turnWheel(ball) {
  const wheel = find('#wheel');
  const angle = (wheelOrder.indexOf(ball) * 360) / wheelOrder.length;
  const options = {
    duration: facts.rollMs,
    easing: 'cubic-bezier(0.2, 0.7, 0.2, 1)',
    fill: 'forwards',
  };
  find('#ball').className = '';
  find('#ball').textContent = '';
  await wheel.animate({ rotate: ['0deg', `${1800 - angle}deg`] }, options).finished;
  find('#ball').className = colour(ball);
  find('#ball').textContent = ball;
  find('#word').textContent = `${say('fell', texts)} ${ball}`;
}

/** How far the table is. Asks until the operator answers. */
async function readState() {
  for (let attempt = 0; ; attempt++) {
    try {
      const answer = await fetch(`${location.pathname}/state`);
      if (answer.ok) {
        // The first attempt may find the note that says why a stake was refused.
        if (attempt > 0) hideNote();
        return await answer.json();
      }
    } catch {
      // Asked again below.
    }
    showNote(say('noLine'));
    await pause(2000);
  }
}

/** One turn of the table after the other, together with the operator's clock. */
async function follow() {
  for (;;) {
    const state = await readState();
    const nextTurn = Date.now() + facts.turnMs - state.elapsedMs;
    const openFor = facts.betsMs - state.elapsedMs;
    if (openFor > 0) {
      showLast(state.balls);
      isOpen = true;
      const end = Date.now() + openFor;
      while (Date.now() < end) {
        const seconds = Math.ceil((end - Date.now()) / 1000);
        find('#word').textContent = `${say('bets', texts)}: ${seconds}`;
        await pause(200);
      }
      isOpen = false;
    }
    find('#word').textContent = say('closed', texts);
    await playTurn(state.turn);
    await pause(Math.max(0, nextTurn - Date.now()) + 100);
  }
}

async function playTurn(turn) {
  let ball;
  if (bets.size > 0) {
    const placed = [...bets].map(([field, stake]) => ({ field, stake }));
    const reply = await playRound(sum(), { turn, bets: placed });
    if (reply.outcome) {
      ball = reply.outcome.ball;
      await turnWheel(ball);
      if (reply.win) showNote(`${say('win')}: ${money(reply.win)}`, 4000);
    } else showNote(reply.message, 6000);
    showCredit(reply.balance);
  }
  if (ball === undefined) {
    // The ball falls a little after the last bets.
    await pause(3500);
    await turnWheel((await readState()).balls[0]);
  }
  bets.clear();
  showBets();
}

fillPage(texts);
if (facts.limit) {
  const { limitMin, limitMax, dealerName } = facts.limit;
  const limit = `<small>${say('dealer', texts)} ${dealerName}<br>Limit ${money(limitMin)} – ${money(limitMax)}</small>`;
  find('h1').insertAdjacentHTML('afterend', limit);
}
drawWheel();
drawFields();
const lowest = facts.limit?.limitMin ?? 10;
const chip = drawStake(
  'chip',
  [1, 2, 5, 10, 50, 100].map((times) => times * lowest),
  0,
);
find('#fields').onclick = ({ target }) => {
  const field = target.closest('[data-field]')?.dataset.field;
  if (!field) return;
  if (isOpen) bets.set(field, (bets.get(field) ?? 0) + chip.value);
  showBets();
};
find('#clear').onclick = () => {
  if (isOpen) bets.clear();
  showBets();
};
showBets();
void follow();
