import { isTerminalPath } from './terminal-page';

it.each([
  { path: '/sr/kiosk', is: true },
  { path: '/sr/kiosk/ponuda/fudbal/S', is: true },
  { path: '/kiosk', is: true },
  { path: '/web/bets/sr/kiosk/results', is: true },
  { path: '/web/kiosk', is: true },
  { path: '/sr/promo/kiosk', is: false },
  { path: '/web/en/info/kiosk-rules', is: false },
  { path: '/sr/ponuda', is: false },
])('$path is the page of a terminal: $is', ({ path, is }) => {
  expect(isTerminalPath(path)).toBe(is);
});
