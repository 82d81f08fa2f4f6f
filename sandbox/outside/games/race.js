import { facts, fillPage, find, money, pause, say, showNote } from './game.js';
import { playOnTap } from './table.js';

const texts = {
  run: ['Trka', 'Race'],
  winner: ['Pobedio je pas', 'The winner is dog'],
};
const vests = ['#d8232a', '#1e56c8', '#f2f2f2', '#111111', '#f08a1c', '#1d8a4a'];
const dog = `<svg viewBox="0 0 120 60" aria-hidden="true"><path fill="#f4e3c8" d="M6 26c10-8 26-8 40-6 16 2 30-2 40-10l8-6 4 6c8 0 14 4 20 8l-4 5-16 1c-4 8-10 12-18 13l12 15-5 4-17-15-22 1-14 15-6-3 8-15-14-5-12 14-6-4 9-17c-3 0-5-3-7-7z"/><path fill="var(--vest)" d="M44 20c14 2 26-1 36-7l4 20c-12 4-26 5-40 2z"/></svg>`;

let chosen = 0;

function choose(runner) {
  chosen = runner;
  for (const [index, lane] of lanes.entries()) lane.ariaChecked = String(index === runner);
}

fillPage(texts);
const lanes = facts.pays.map((times, runner) => {
  const lane = document.createElement('button');
  lane.type = 'button';
  lane.className = 'lane';
  lane.role = 'radio';
  lane.style.setProperty('--vest', vests[runner]);
  lane.innerHTML = `<b>${runner + 1}</b><span>${money(times)}</span>${dog}`;
  lane.onclick = () => choose(runner);
  find('#track').append(lane);
  return lane;
});
choose(0);

/** The last runner arrives after `showMs`. */
async function run(order, showMs) {
  const runs = lanes.map((lane, runner) => {
    const runnerPicture = lane.querySelector('svg');
    const way = lane.clientWidth - 104 - runnerPicture.clientWidth - 24;
    runnerPicture.classList.add('runs');
    const half = 0.35 + Math.random() * 0.2;
    return runnerPicture.animate(
      [
        { transform: 'translateX(0)' },
        { transform: `translateX(${way * half}px)`, offset: 0.5 },
        { transform: `translateX(${way}px)` },
      ],
      { duration: showMs - order.toReversed().indexOf(runner) * 350, fill: 'forwards' },
    );
  });
  await Promise.all(runs.map((animation) => animation.finished));
  for (const lane of lanes) lane.querySelector('svg').classList.remove('runs');
  return runs;
}

playOnTap(
  () => ({ runner: chosen }),
  async ({ outcome: { order }, showMs, win }) => {
    const runs = await run(order, showMs);
    const won = win ? ` · ${say('win')}: ${money(win)}` : '';
    showNote(`${say('winner', texts)} ${order[0] + 1}${won}`, 3000);
    await pause(2000);
    for (const animation of runs) animation.cancel();
  },
);

// The runners need this height. Some clients make the frame so high, and the player scrolls it.
parent.postMessage({ height: 520 }, '*');
