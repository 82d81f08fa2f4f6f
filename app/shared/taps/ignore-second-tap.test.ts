import { ignoreSecondTap } from './ignore-second-tap';

function click(target: Element, { at = 0, x = 100, detail = 1 }): void {
  const event = new MouseEvent('click', { bubbles: true, detail, clientX: x, clientY: 300 });
  target.dispatchEvent(Object.defineProperty(event, 'timeStamp', { value: at }));
}

it.each([
  { name: 'a slow double click', first: {}, next: { at: 800, detail: 2 }, picks: 0 },
  { name: 'a double tap that is not counted', first: {}, next: { at: 350, x: 108 }, picks: 0 },
  { name: 'a quick tap elsewhere', first: {}, next: { at: 350, x: 160 }, picks: 1 },
  { name: 'a later tap on the same spot', first: {}, next: { at: 800 }, picks: 1 },
  { name: 'a key after a key', first: { detail: 0 }, next: { at: 350, detail: 0 }, picks: 1 },
])('$name picks $picks odds, and the tap after it counts again', ({ first, next, picks }) => {
  const [link, odd] = ['a', 'button'].map((tag) => document.createElement(tag));
  document.body.replaceChildren(link, odd);
  const pick = vi.fn();
  link.addEventListener('click', ignoreSecondTap);
  odd.addEventListener('click', pick);

  click(link, first);
  click(odd, next);
  expect(pick).toHaveBeenCalledTimes(picks);

  click(odd, { at: 1000, detail: 2 });
  expect(pick).toHaveBeenCalledTimes(picks + 1);
});

it('ignores a quick third tap too when a dialog opens or closes', () => {
  const odd = document.createElement('button');
  document.body.replaceChildren(odd);
  const pick = vi.fn();
  odd.addEventListener('click', pick);

  const now = performance.now();
  ignoreSecondTap();
  click(odd, { at: now + 200, detail: 2 });
  click(odd, { at: now + 400, detail: 3 });
  expect(pick).not.toHaveBeenCalled();

  click(odd, { at: now + 1000 });
  expect(pick).toHaveBeenCalledOnce();
});

it('ignores the second half of a double Enter only where a dialog has opened or closed', () => {
  const now = performance.now();
  const press = (at: number) => {
    const event = new KeyboardEvent('keydown', { key: 'Enter', cancelable: true });
    dispatchEvent(Object.defineProperty(event, 'timeStamp', { value: now + at }));
    return event.defaultPrevented;
  };
  press(-200);
  ignoreSecondTap();
  expect(press(100)).toBe(true);
  expect(press(550), 'a later press').toBe(false);
  expect(press(700), 'a double press at another time').toBe(false);
});
