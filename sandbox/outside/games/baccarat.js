import { facts, find, money, pause, say } from './game.js';
import { openTable } from './live-table.js';

const texts = {
  player: ['Igrač', 'Player'],
  tie: ['Nerešeno', 'Tie'],
  banker: ['Banka', 'Banker'],
  'player wins': ['Pobedio je igrač', 'The player wins'],
  'tie wins': ['Nerešeno', 'A tie'],
  'banker wins': ['Pobedila je banka', 'The banker wins'],
  rule: [
    'Kod nerešenog se vraćaju ulozi na igrača i na banku.',
    'After a tie, bets on player and banker are returned.',
  ],
};
const looks = { player: 'blue', tie: 'green', banker: 'red' };
const ranks = ['A', '2', '3', '4', '5', '6', '7', '8', '9', '10', 'J', 'Q', 'K'];
const suits = [
  ['#14161c', 'M0-17C4-8 16-2 16 8c0 8-9 11-14 5l4 10H-6l4-10c-5 6-14 3-14-5 0-10 12-16 16-25z'],
  ['#d0202f', 'M0 18C-6 10-18 3-18-7c0-10 13-13 18-3 5-10 18-7 18 3C18 3 6 10 0 18z'],
  ['#d0202f', 'M0-20 14 1 0 22-14 1z'],
  ['#14161c', 'M0-19a8 8 0 0 1 6 13 8 8 0 1 1-4 13l4 14H-6l4-14a8 8 0 1 1-4-13 8 8 0 0 1 6-13z'],
];

const drawCard = (card) => {
  const [colour, suit] = suits[Math.floor(card / 13)];
  return `<svg class="card" viewBox="-42 -58 84 116" aria-hidden="true"><rect x="-42" y="-58" width="84" height="116" rx="9" fill="#ffffff"/><g fill="${colour}"><text x="-33" y="-24">${ranks[card % 13]}</text><path transform="translate(6 16) scale(1.4)" d="${suit}"/></g></svg>`;
};

/** Tens and pictures count nothing, and of the sum only the last digit. */
const pointsOf = (cards) =>
  cards.reduce((sum, card) => sum + (card % 13 < 9 ? (card % 13) + 1 : 0), 0) % 10;

function showHands(hands, winner) {
  find('#hands').innerHTML = ['player', 'banker']
    .map(
      (side) =>
        `<section class="${side === winner ? 'won' : ''}"><h2>${say(side, texts)} <b>${hands[side].length ? pointsOf(hands[side]) : ''}</b></h2><div>${hands[side].map(drawCard).join('')}</div></section>`,
    )
    .join('');
}

async function deal({ player, banker, winner }) {
  const shown = { player: [], banker: [] };
  const steps = player.length + banker.length + 1;
  showHands(shown);
  for (let round = 0; round < 3; round++) {
    for (const [side, cards] of Object.entries({ player, banker })) {
      if (round >= cards.length) continue;
      await pause(facts.showMs / steps);
      shown[side].push(cards[round]);
      showHands(shown);
    }
  }
  await pause(facts.showMs / steps);
  showHands(shown, winner);
  find('#word').textContent =
    `${say(`${winner} wins`, texts)}, ${pointsOf(player)} : ${pointsOf(banker)}`;
}

showHands({ player: [], banker: [] });
const fields = Object.entries(facts.pays).map(
  ([name, times]) =>
    `<button type="button" class="${looks[name]}" data-field="${name}">${say(name, texts)}<small>${money(times)}</small></button>`,
);
openTable(
  `${fields.join('')}<p>${say('rule', texts)}</p>`,
  ({ winner }) => [looks[winner], say(winner, texts)[0]],
  deal,
);
