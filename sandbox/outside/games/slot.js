import {
  facts,
  fillPage,
  find,
  money,
  pause,
  playRound,
  say,
  showCredit,
  showNote,
  Stake,
} from './game.js';

const texts = {
  spin: ['Zavrti', 'Spin'],
  pays: ['Isplate', 'Pay table'],
  free: ['Besplatni spinovi', 'Free spins'],
  middle: ['simbola iste vrste sleva u srednjem redu', 'of a kind from the left in the middle row'],
  line: ['simbola iste vrste sleva na liniji', 'of a kind from the left on a line'],
  lines: [
    'linija deli ulog. Svaka množi svoj deo:',
    'lines share the bet. Each multiplies its own part:',
  ],
};
const symbols = ['cherry', 'lemon', 'plum', 'grape', 'melon', 'bell', 'star', 'seven', 'orange'];

const reels = find('.reels');
let isPlaying = false;
/** Undefined when there are none. */
let freeSpins;

/** `grid` has the reels from left to right. Each of the `hits` names the rows that have won, from the first reel on. */
function showReels(grid, hits = []) {
  const frames = [];
  const cells = [0, 1, 2].flatMap((row) =>
    grid.map((reel, place) => {
      const isHit = hits.some((rows) => rows[place] === row);
      if (isHit) frames.push(`<b style="grid-area: ${row + 1} / ${place + 1}"></b>`);
      const look = isHit ? 'hit' : hits.length ? 'rest' : '';
      return `<svg class="${look}"><use href="#${symbols[reel[row]]}"/></svg>`;
    }),
  );
  if (frames.length) cells.push(`<div class="frames" aria-hidden="true">${frames.join('')}</div>`);
  reels.innerHTML = cells.join('');
}

/** While there are spins of a gift, their number stands in place of the stake. */
function showStake(spins) {
  // After the last one, the player decides himself whether he goes on with his own money.
  if (freeSpins && !spins) find('.auto').ariaPressed = 'false';
  freeSpins = spins;
  find('.bet small').textContent = say(spins ? 'free' : 'bet', texts);
  find('#stake').textContent = spins ? spins.left : money(stake.value);
  for (const button of document.querySelectorAll('.bet button')) button.disabled = Boolean(spins);
}

async function spin() {
  if (isPlaying) return;
  isPlaying = true;
  // Not `disabled`, which would take the keyboard's focus away.
  find('.spin').ariaDisabled = 'true';
  // The same amount as before would not be read aloud again.
  find('#win').textContent = '\u00a0';
  find('.frames')?.remove();
  for (const cell of reels.querySelectorAll('svg')) cell.setAttribute('class', 'falls');
  const turbo = find('.turbo').ariaPressed === 'true';
  const reply = await playRound(stake.value, { turbo }, Boolean(freeSpins));
  if (reply.outcome) {
    await pause(reply.showMs);
    showReels(reply.outcome.grid, reply.outcome.hits);
    find('#win').textContent = money(reply.win);
  } else {
    find('#win').textContent = money(0);
    for (const cell of reels.querySelectorAll('svg')) cell.removeAttribute('class');
    find('.auto').ariaPressed = 'false';
    showNote(reply.message, 6000);
  }
  showCredit(reply.balance);
  showStake(reply.freeSpins);
  find('.spin').ariaDisabled = 'false';
  isPlaying = false;
  if (find('.auto').ariaPressed === 'true') setTimeout(spin, turbo ? 400 : 1200);
}

fillPage(texts);
find('#win').textContent = money(0);
showReels([0, 1, 2, 3, 4].map((reel) => [0, 1, 2].map((row) => (reel * 2 + row * 3) % 9)));
const stake = new Stake([10, 20, 50, 100, 200, 500, 1000], 2, (amount) => {
  find('#stake').textContent = money(amount);
});
showStake(facts.freeSpins);
find('.spin').onclick = spin;
for (const toggle of document.querySelectorAll('.auto, .turbo')) {
  toggle.onclick = () => {
    toggle.ariaPressed = String(toggle.ariaPressed !== 'true');
    if (toggle.matches('.auto[aria-pressed="true"]')) void spin();
  };
}
const pays = find('#pays');
const rules = Object.entries(facts.pays).map(
  ([count, times]) => `${count} ${say(facts.lines ? 'line' : 'middle', texts)}: <b>${times}×</b>`,
);
if (facts.lines) rules.unshift(`${facts.lines} ${say('lines', texts)}`);
pays.innerHTML = `${rules.join('<br>')}<form method="dialog"><button>${say('close')}</button></form>`;
find('.menu').onclick = () => pays.showModal();
document.addEventListener('keydown', (event) => {
  if (event.key === ' ' && event.target === document.body) void spin();
});
