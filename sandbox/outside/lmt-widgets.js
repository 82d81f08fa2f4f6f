const askEveryMs = 2000;
/** Sports with a net in the middle of the field. */
const withNet = ['T', 'TT', 'V', 'BV'];

const say = (texts) => texts.split('|')[document.documentElement.lang === 'sr' ? 0 : 1];

function svg(name, attributes, ...children) {
  const element = document.createElementNS('http://www.w3.org/2000/svg', name);
  for (const [key, value] of Object.entries(attributes)) element.setAttribute(key, value);
  element.append(...children);
  return element;
}

/** Positions on the field are from 0 to 1 in length and width. The drawing is 320 wide. */
const drawing = (height) => {
  const at = ([along, across]) => [
    160 + (along - 0.5) * (258 + 44 * across),
    height * (0.08 + 0.84 * across),
  ];
  const points = (...places) => places.map((place) => at(place).join()).join(' ');
  const box = (from, to, top) => points([from, top], [to, top], [to, 1 - top], [from, 1 - top]);
  return { at, points, box };
};

function drawField(sport, height) {
  const { at, points, box } = drawing(height);
  const lines = withNet.includes(sport)
    ? [box(0, 1, 0), box(0, 1, 0.14), box(0.25, 0.75, 0.14), points([0.25, 0.5], [0.75, 0.5])]
    : [box(0, 1, 0), box(0, 0.16, 0.2), box(0.84, 1, 0.2), box(0, 0.05, 0.36), box(0.95, 1, 0.36)];
  const stripes = [0, 0.2, 0.4, 0.6, 0.8].map((from) =>
    svg('polygon', { points: box(from, from + 0.1, 0), fill: '#1f7030' }),
  );
  const [x, y] = at([0.5, 0.5]);
  return [
    svg('path', { d: `M0 0h320v${height}H0z`, fill: '#0f4517' }),
    svg('polygon', { points: box(0, 1, 0), fill: '#1a6329' }),
    ...stripes,
    svg(
      'g',
      { fill: 'none', stroke: '#ffffff', 'stroke-opacity': 0.7 },
      ...lines.map((line) => svg('polygon', { points: line })),
      svg('polyline', { points: points([0.5, 0], [0.5, 1]) }),
      ...(withNet.includes(sport)
        ? []
        : [svg('ellipse', { cx: x, cy: y, rx: 25, ry: height / 8 })]),
    ),
  ];
}

/** A field on which the ball moves. */
function fieldView(height) {
  const { at, points } = drawing(height);
  const trail = svg('polyline', {
    fill: 'none',
    stroke: '#a4ed5d',
    'stroke-width': 2,
    'stroke-dasharray': '1 4',
    'stroke-linecap': 'round',
  });
  const ball = svg('circle', { r: 4, fill: '#ffffff', stroke: '#ffffff66', 'stroke-width': 6 });
  ball.style.transition = 'transform 1s';
  const element = svg('svg', { viewBox: `0 0 320 ${height}`, role: 'img' });
  element.style.cssText = 'display: block; width: 100%';
  return {
    element,
    show(match) {
      if (!element.firstChild) element.append(...drawField(match.sport, height), trail, ball);
      element.setAttribute('aria-label', match.teams.join(' - '));
      trail.setAttribute('points', points(...match.ball));
      const [x, y] = at(match.ball.at(-1));
      ball.style.transform = `translate(${x}px, ${y}px)`;
    },
  };
}

/** A line of text with the latest event, the score and the minute. */
function lineView() {
  const news = document.createElement('span');
  const score = document.createElement('b');
  const element = document.createElement('div');
  element.style.cssText =
    'display: flex; gap: 12px; padding: 6px 14px; background: #0c1f10; color: #ffffff; font-size: 12px; line-height: 16px';
  news.style.cssText = 'flex: 1; overflow: hidden; text-overflow: ellipsis; white-space: nowrap';
  score.style.color = '#a4ed5d';
  element.append(news, score);
  return {
    element,
    show({ sport, teams, score: goals, minute, ball }) {
      const [along] = ball.at(-1);
      const team = teams[along > 0.5 ? 0 : 1];
      const isClose = Math.abs(along - 0.5) > 0.3;
      const attack = isClose ? say('opasan napad|dangerous attack') : say('napad|attack');
      news.textContent = `${team}: ${withNet.includes(sport) ? say('na potezu|to play') : attack}`;
      score.textContent = `${goals.join(':')}${minute ? `  ${minute}'` : ''}`;
    },
    fail: () => (news.textContent = say('Za ovaj meč nema podataka.|No data for this match.')),
  };
}

/** The selectors of the elements into which a match is drawn: the field, and the line of text below it. */
const places = {
  Widget: (match) => [`#sr-scoreboard-${match}`, `.lmt-container-${match}`],
  Sticky: () => ['#sticky-lmt', '#sticky-lmt'],
};
const fieldHeights = { Widget: 120, Sticky: 54 };

function add(name, match) {
  const [fields, lines] = places[name](match).map((place) => document.querySelectorAll(place));
  for (const place of [...fields, ...lines]) place.replaceChildren();
  const views = [
    ...[...fields].map((place) => ({ place, ...fieldView(fieldHeights[name]) })),
    ...[...lines].map((place) => ({ place, ...lineView() })),
  ];
  let isDrawn = false;
  const follow = async () => {
    if (isDrawn && !views.some(({ element }) => element.isConnected)) return;
    const answer = await ask(`/matches/${match}`).catch(() => null);
    const state = answer?.ok ? await answer.json() : null;
    for (const view of views) state ? view.show(state) : view.fail?.();
    if (!isDrawn) for (const { place, element } of views) place.append(element);
    isDrawn = true;
    setTimeout(follow, askEveryMs);
  };
  void follow();
}

function remove(name, match) {
  for (const place of places[name](match).flatMap((name) => [...document.querySelectorAll(name)])) {
    place.replaceChildren();
  }
}

// The script of another generation may have taken the waiting orders.
const { waiting = [] } = window.matchTracker;
window.matchTracker = (order, ...details) => {
  const match = details.find((detail) => typeof detail === 'number');
  record({ call: order, match });
  if (order.startsWith('add')) add(order.slice('add'.length), match);
  else remove(order.slice('remove'.length), match);
};
waiting.forEach((order) => window.matchTracker(...order));
