/* The paper slip of a ticket, as the terminal prints it. */
import { element } from './elements.js';
import { day, inMoney, money, odd, say, time } from './texts.js';

const address = '014, Bulevar oslobođenja 82, Novi Sad';
const svgSpace = 'http://www.w3.org/2000/svg';

/** A picture of dark squares. Each line is a text in which "1" is dark. */
function squares(className, lines, height, label) {
  const drawing = document.createElementNS(svgSpace, 'svg');
  const path = document.createElementNS(svgSpace, 'path');
  const parts = lines.flatMap((line, row) =>
    [...line.matchAll(/1+/g)].map(
      ({ 0: { length }, index }) => `M${index} ${row * height}h${length}v${height}h-${length}z`,
    ),
  );
  path.setAttribute('d', parts.join(''));
  drawing.setAttribute('viewBox', `0 0 ${lines[0].length} ${lines.length * height}`);
  drawing.setAttribute('preserveAspectRatio', 'none');
  drawing.setAttribute('shape-rendering', 'crispEdges');
  drawing.setAttribute('class', className);
  drawing.setAttribute('role', 'img');
  drawing.setAttribute('aria-label', label);
  drawing.append(path);
  return drawing;
}

const row = (name, value, className = '') => [
  element('dt', { className }, name),
  element('dd', { className }, value),
];

const drawPicks = ({ code, name, kickOffTime, picks }) =>
  picks.map(({ market, pick, odd: value }) =>
    element(
      'li',
      {},
      element('span', {}, `${day(kickOffTime)}, ${time(kickOffTime)}`),
      element('span', {}, String(code)),
      element('b', {}, name),
      element('span', {}, `${market}: `, element('b', {}, pick)),
      element('b', { className: 'odd' }, odd(value)),
    ),
  );

/** The hits help only in a system. On other tickets all picks must win anyway. */
const drawGroup = ({ isFixed, hits, matches }, isSystem) => [
  element('ol', {}, ...matches.flatMap(drawPicks)),
  ...(isSystem
    ? [
        element(
          'div',
          { className: 'slip--hits' },
          element('b', {}, say(isFixed ? 'fixed' : 'SYSTEM')),
          element('span', {}, `${say('hits')}: `, element('b', {}, hits)),
        ),
      ]
    : []),
];

export function drawSlip(slip) {
  const isSystem = slip.kind === 'SYSTEM';
  const matches = slip.groups.flatMap((group) => group.matches);
  return element(
    'article',
    { className: 'terminal-slip' },
    element('span', { className: 'logo-img' }),
    element('p', {}, `${say('shop')} ${address}`),
    element(
      'div',
      { className: 'slip--head' },
      element('b', {}, slip.code),
      element('span', {}, say(slip.kind)),
      element('span', {}, `${day(slip.created, { year: 'numeric' })}, ${time(slip.created)}`),
      element('span', {}, 'Terminal 3'),
      element('span', {}, `PIN ${slip.pin}`),
    ),
    ...slip.groups.flatMap((group) => drawGroup(group, isSystem)),
    element(
      'dl',
      {},
      ...(slip.combinations > 1 ? row(say('combinations'), String(slip.combinations)) : []),
      ...row(say('matches'), String(matches.length)),
      ...row(say('maxOdd'), odd(slip.totalOdd)),
      ...row(inMoney(say('stake')), money(slip.stake)),
      ...(slip.bonus > 0 ? row(inMoney(say('bonus')), money(slip.bonus)) : []),
      ...(slip.tax > 0 ? row(inMoney(say('tax')), `−${money(slip.tax)}`) : []),
      ...row(
        [
          inMoney(
            slip.bonus > 0 ? `${say('maxWin')} + ${say('bonus').toLowerCase()}` : say('maxWin'),
          ),
          ...(slip.winsBonusMoney ? [element('small', {}, say('toBonusAccount'))] : []),
        ],
        `${slip.mayPayLess ? `${say('upTo')} ` : ''}${money(slip.maxWin)}`,
        'win',
      ),
    ),
    squares('slip--barcode', [slip.bars], 40, slip.code),
    element(
      'div',
      { className: 'slip--foot' },
      squares('slip--qr', slip.squares, 1, 'QR'),
      element('p', {}, say('scan')),
    ),
  );
}
