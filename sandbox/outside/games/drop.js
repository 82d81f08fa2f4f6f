import { facts, fillPage, find, money, say, showNote } from './game.js';
import { playOnTap } from './table.js';

const texts = { drop: ['Pusti kuglu', 'Drop the ball'] };
const rows = facts.pays.length - 1;
/** From one pin to the next one. */
const gap = 36;
const middle = 140;
const colours = ['#7ce04a', '#f5c02a', '#f08a1c', '#e8394a'];

const pins = Array.from({ length: rows }, (_, row) =>
  Array.from({ length: row + 3 }, (_, place) => {
    const x = middle + (place - (row + 2) / 2) * gap;
    return `<circle cx="${x}" cy="${50 + row * 30}" r="4" fill="#ffffff"/>`;
  }).join(''),
);
const places = facts.pays.map((times, place) => {
  const x = middle + (place - rows / 2) * gap;
  const colour = colours[Math.abs(place - rows / 2)];
  return `<rect x="${x - 16}" y="222" width="32" height="26" rx="6" fill="${colour}"/><text x="${x}" y="239.500">${times.toString().replace('.', ',')}</text>`;
});

/** The ball touches a pin of each row, and lies in its place after `showMs`. */
async function fall(steps, showMs) {
  const way = [[middle, 16]];
  let x = middle;
  for (const [row, step] of steps.entries()) {
    way.push([x, 34 + row * 30]);
    x += (step - 0.5) * gap;
  }
  way.push([x, 214]);
  const frames = way.map(([left, top]) => ({
    transform: `translate(${left}px, ${top}px)`,
    easing: 'cubic-bezier(0.5, 0, 0.9, 0.6)',
  }));
  await find('#ball').animate(frames, { duration: showMs, fill: 'forwards' }).finished;
  const place = steps.reduce((sum, step) => sum + step, 0);
  document.querySelectorAll('#board rect')[place].classList.add('hit');
}

fillPage(texts);
find('#board').innerHTML =
  `${pins.join('')}${places.join('')}<circle id="ball" r="8" fill="#ffdf6e" style="transform: translate(${middle}px, 16px)"/>`;
playOnTap(
  () => {
    find('.hit')?.classList.remove('hit');
    return {};
  },
  async ({ outcome: { steps }, showMs, win }) => {
    await fall(steps, showMs);
    showNote(`${say('win')}: ${money(win)}`, 2500);
  },
);
