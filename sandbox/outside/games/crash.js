import { fillPage, find, money, say, showNote } from './game.js';
import { playOnTap } from './table.js';

const texts = {
  fly: ['Poleti', 'Fly'],
  out: ['Izlaz na', 'Get out at'],
};
const height = (value) => `${value.toFixed(2).replace('.', ',')}x`;

function draw(value) {
  const part = Math.min(Math.log(value) / Math.log(8), 1);
  const [x, y] = [40 + part * 500, 330 - part ** 1.6 * 280];
  const way = `M0 340Q${x * 0.6} 335 ${x} ${y}`;
  find('#way').setAttribute('d', way);
  find('#under').setAttribute('d', `${way}L${x} 360L0 360Z`);
  find('#plane').style.left = `${x / 6}%`;
  find('#plane').style.top = `${y / 3.6}%`;
  find('#height').textContent = height(value);
}

/** Shows the flight up to its end, and says on the way when the player has got out. */
async function fly(end, showMs, target) {
  const begin = performance.now();
  find('#plane').classList.remove('gone');
  find('#height').className = '';
  for (;;) {
    const now = await new Promise(requestAnimationFrame);
    const part = Math.max(now - begin, 0) / showMs;
    const value = part < 1 ? end ** part : end;
    if (value >= target) find('#height').className = 'won';
    draw(value);
    if (value >= end) break;
  }
  find('#plane').classList.add('gone');
  if (end < target) find('#height').className = 'lost';
  const item = document.createElement('li');
  item.textContent = height(end);
  find('#last').prepend(item);
}

fillPage(texts);
draw(1);
playOnTap(
  () => ({ target: Number(find('#target').value) }),
  async ({ outcome, showMs, win }, { target }) => {
    await fly(outcome.end, showMs, target);
    if (win) showNote(`${say('win')}: ${money(win)}`, 3000);
  },
);
