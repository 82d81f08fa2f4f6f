import { facts, find, say } from './game.js';
import { openTable } from './live-table.js';

const texts = {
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

const numbers = [3, 2, 1].flatMap((row) =>
  Array.from({ length: 12 }, (_, column) => column * 3 + row),
);

function drawFields() {
  // Upright there is no room for the rows of a table, so the numbers stand in their order.
  const place = (number) =>
    `<button type="button" class="${colour(number)}" style="--number: ${number}" data-field="${number}">${number}</button>`;
  const wide = (name) =>
    `<button type="button" class="wide ${fills[name] ? name : ''}" data-field="${name}">${say(name, texts)}</button>`;
  return [
    ...[0, ...numbers].map(place),
    ...['red', 'black', 'even', 'odd', 'low', 'high'].map(wide),
  ].join('');
}

async function turnWheel(ball) {
  const wheel = find('#wheel');
  const angle = (wheelOrder.indexOf(ball) * 360) / wheelOrder.length;
  const options = {
    duration: facts.showMs,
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

drawWheel();
openTable(drawFields(), (ball) => [colour(ball), ball], turnWheel);
