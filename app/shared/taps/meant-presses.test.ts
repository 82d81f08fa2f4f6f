import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { answerPress, tellMove } from './meant-presses';
import { ReadFirstDirective } from './read-first.directive';

type Way = 'finger' | 'mouse' | 'key' | 'screen reader';

const reached: string[] = [];

/** Takes the place of the control before, and its focus, as a question, the next row or the next page does. */
function show(name: string, tag = 'button'): void {
  const control = document.createElement(tag);
  control.addEventListener('click', () => reached.push(name));
  document.body.replaceChildren(control);
  control.focus();
}

const target = () => document.body.querySelector('button, a')!;

function begin(way: Way, x = 100): void {
  if (way === 'key') sendKey('keydown');
  else if (way === 'screen reader') return;
  else {
    const down = new MouseEvent('pointerdown', { bubbles: true });
    target().dispatchEvent(Object.assign(down, { pointerType: way }));
  }
  place = x;
}

let place = 100;
const sendKey = (kind: string, key = 'Enter') =>
  target().dispatchEvent(new KeyboardEvent(kind, { key, bubbles: true, cancelable: true }));

function end(way: Way): void {
  // In Firefox, screen readers click like a finger.
  const detail = way === 'key' ? 0 : 1;
  target().dispatchEvent(
    new MouseEvent('click', { detail, clientX: place, bubbles: true, cancelable: true }),
  );
  if (way === 'key') sendKey('keyup');
}

function press(way: Way, x?: number): void {
  begin(way, x);
  end(way);
}

beforeEach(() => {
  vi.useFakeTimers();
  document.elementsFromPoint = () => [target()];
  reached.length = 0;
  return () => void Reflect.deleteProperty(document, 'elementsFromPoint');
});

it.each<{
  name: string;
  way?: Way;
  after: number;
  presses: number[];
  slip?: number;
  isSold: boolean;
}>([
  { name: 'a double tap', after: 50, presses: [120], isSold: false },
  { name: 'an impatient tap', after: 50, presses: [450], isSold: false },
  { name: 'a tap beside the first', after: 50, presses: [450], slip: 40, isSold: false },
  { name: 'an impatient Enter', way: 'key', after: 50, presses: [450], isSold: false },
  { name: 'taps on a slow line', after: 2000, presses: [800, 1600, 2400], isSold: false },
  { name: 'Enters on a slow line', way: 'key', after: 2000, presses: [1200, 2400], isSold: false },
  { name: 'a tap after reading', after: 50, presses: [1000], isSold: true },
  { name: 'an Enter after reading', way: 'key', after: 50, presses: [1000], isSold: true },
])(
  '$name on a question that came to the same place: $isSold',
  async ({ way = 'finger', after, presses, slip = 0, isSold }) => {
    show('sell');
    press(way, 100);
    setTimeout(() => show('yes'), after);
    let now = 0;
    for (const at of presses) {
      await vi.advanceTimersByTimeAsync(at - now);
      now = at;
      press(way, 100 + slip);
    }
    expect(reached.includes('yes')).toBe(isSold);
  },
);

it('counts what is meant at once: elsewhere, after Tab, and the same control again', async () => {
  show('+');
  for (let step = 0; step < 10; step++) {
    press('finger');
    await vi.advanceTimersByTimeAsync(80);
  }
  expect(reached, 'a stake in ten steps').toHaveLength(10);

  show('odd');
  press('finger', 300);
  expect(reached.pop(), 'a finger elsewhere').toBe('odd');
  show('odd beside it');
  press('mouse', 330);
  expect(reached.pop(), 'a mouse on the next button').toBe('odd beside it');

  press('key');
  show('next');
  sendKey('keydown', 'Tab');
  press('key');
  expect(reached.pop(), 'a focus that the player has moved').toBe('next');
});

it('counts after the player has turned the wheel, but not when his hand only rests on it', async () => {
  show('sell');
  press('finger');
  show('yes');
  for (const [deltaY, isSold] of [
    [1, false],
    [100, true],
  ] as const) {
    dispatchEvent(new WheelEvent('wheel', { deltaY }));
    await vi.advanceTimersByTimeAsync(100);
    press('finger');
    expect(reached.includes('yes'), `${deltaY} pixels`).toBe(isSold);
  }
});

it('gives the player time to see a page that comes late', async () => {
  const address = location.href;
  show('slip', 'a');
  press('finger');
  await vi.advanceTimersByTimeAsync(900);
  history.replaceState(null, '', '#slip');
  show('place');
  await vi.advanceTimersByTimeAsync(200);
  press('finger');
  expect(reached).not.toContain('place');
  await vi.advanceTimersByTimeAsync(300);
  press('finger');
  expect(reached).toContain('place');
  history.replaceState(null, '', address);
});

it('takes no tap for a moment on what has moved by itself, but any key', async () => {
  show('remove');
  tellMove(target());
  press('finger');
  expect(reached).toEqual([]);
  press('key');
  expect(reached).toEqual(['remove']);
  await vi.advanceTimersByTimeAsync(600);
  press('finger');
  expect(reached).toHaveLength(2);
});

it('takes no key behind a dialog that has just opened', () => {
  show('pay in');
  const result = document.createElement('ion-alert');
  document.body.append(result);
  press('key');
  expect(reached).toEqual([]);
  result.remove();
  press('key');
  expect(reached).toEqual(['pay in']);
});

it('opens one dialog, however long it loads', async () => {
  show('rules');
  const open = vi.fn(() => new Promise((resolve) => setTimeout(resolve, 2000)));
  target().addEventListener('click', () => void answerPress(open));
  for (let tap = 0; tap < 3; tap++) {
    press('finger');
    sendKey('keydown', 'Tab');
    await vi.advanceTimersByTimeAsync(800);
  }
  expect(open).toHaveBeenCalledOnce();
});

@Component({
  template: '<button [tqReadFirst]="label()" (click)="say()">{{ label() }}</button>',
  imports: [ReadFirstDirective],
})
class MainButtonComponent {
  readonly label = signal('accept');
  say(): void {
    reached.push(this.label());
  }
}

it.each<{ name: string; way: Way; wait: number; isHeld?: boolean; isPlaced: boolean }>([
  { name: 'a tap on its way', way: 'finger', wait: 20, isPlaced: false },
  { name: 'a finger that was down', way: 'finger', wait: 900, isHeld: true, isPlaced: false },
  { name: 'a key that was down', way: 'key', wait: 900, isHeld: true, isPlaced: false },
  { name: 'a screen reader at once', way: 'screen reader', wait: 20, isPlaced: false },
  { name: 'a screen reader later', way: 'screen reader', wait: 900, isPlaced: true },
  { name: 'a later tap', way: 'finger', wait: 900, isPlaced: true },
])(
  '$name on a button that has changed its meaning: $isPlaced',
  async ({ way, wait, isHeld, isPlaced }) => {
    document.body.replaceChildren();
    const { componentInstance: button } = TestBed.createComponent(MainButtonComponent);
    await vi.advanceTimersByTimeAsync(50);
    if (isHeld) begin(way);
    button.label.set('place');
    await vi.advanceTimersByTimeAsync(wait);
    if (!isHeld) begin(way);
    end(way);
    expect(reached).toEqual(isPlaced ? ['place'] : []);
  },
);

it('counts at once on a button whose meaning the player has just changed elsewhere', async () => {
  show('accept');
  const slip = TestBed.createComponent(MainButtonComponent);
  await vi.advanceTimersByTimeAsync(50);
  press('finger');
  slip.componentInstance.label.set('place');
  await vi.advanceTimersByTimeAsync(200);
  document.body.replaceChildren(slip.nativeElement as Element);
  press('finger', 300);
  expect(reached).toEqual(['accept', 'place']);
});
