/* What the live tables share: the turns, which run by themselves, and the bets on the fields. */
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
  clear: ['Skloni uloge', 'Clear'],
  bets: ['Izvolite uloge', 'Place your bets'],
  closed: ['Ulozi su zatvoreni', 'No more bets'],
};

/** Field → stake, for the turn that takes bets. */
const bets = new Map();
let isOpen = false;

function showBets() {
  for (const button of document.querySelectorAll('[data-field]')) {
    button.querySelector('i')?.remove();
    const stake = bets.get(button.dataset.field);
    if (stake) button.insertAdjacentHTML('beforeend', `<i>${stake}</i>`);
  }
  find('#sum').textContent = money(sum());
}

const sum = () => [...bets.values()].reduce((total, stake) => total + stake, 0);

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

async function playTurn(turn, show) {
  let isShown = false;
  if (bets.size > 0) {
    const placed = [...bets].map(([field, stake]) => ({ field, stake }));
    const reply = await playRound(sum(), { turn, bets: placed });
    if (reply.outcome) {
      await show(reply.outcome.result);
      isShown = true;
      if (reply.win) showNote(`${say('win')}: ${money(reply.win)}`, 4000);
    } else showNote(reply.message, 6000);
    showCredit(reply.balance);
  }
  if (!isShown) {
    // The result comes a little after the last bets.
    await pause(3500);
    await show((await readState()).results[0]);
  }
  bets.clear();
  showBets();
}

/** One turn of the table after the other, together with the operator's clock. */
async function follow(markOf, show) {
  for (;;) {
    const state = await readState();
    const nextTurn = Date.now() + facts.turnMs - state.elapsedMs;
    const openFor = facts.betsMs - state.elapsedMs;
    if (openFor > 0) {
      find('#last').innerHTML = state.results
        .map(markOf)
        .map(([look, text]) => `<li class="${look}">${text}</li>`)
        .join('');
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
    await playTurn(state.turn, show);
    await pause(Math.max(0, nextTurn - Date.now()) + 100);
  }
}

/**
 * Opens the table below its scene. `fields` are the buttons with `data-field` that take bets, `markOf` tells look
 * and text of an earlier result, and `show` draws the next one for `showMs`.
 */
export function openTable(fields, markOf, show) {
  find('main').insertAdjacentHTML(
    'beforeend',
    `<div id="word" role="status"></div><ol id="last"></ol><div id="fields">${fields}</div>`,
  );
  find('footer').innerHTML =
    '<div class="box"><small data-text="bet"></small><b id="sum"></b></div>' +
    '<button type="button" class="main" id="clear" data-text="clear"></button>';
  fillPage(texts);
  if (facts.limit) {
    const { limitMin, limitMax } = facts.limit;
    const limit = `<small>Limit ${money(limitMin)} – ${money(limitMax)}</small>`;
    find('h1').insertAdjacentHTML('afterend', limit);
  }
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
  void follow(markOf, show);
}
