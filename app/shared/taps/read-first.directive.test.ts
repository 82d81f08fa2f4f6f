import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ReadFirstDirective } from './read-first.directive';

const said: string[] = [];

@Component({
  template: '<button [tqReadFirst]="label()" (click)="say()">{{ label() }}</button>',
  imports: [ReadFirstDirective],
})
class MainButtonComponent {
  readonly label = signal('accept');
  say(): void {
    said.push(this.label());
  }
}

type Step = 'down' | 'key down' | 'held key' | 'click' | 'place' | 'accept' | number;

it.each<{ name: string; steps: Step[]; done: string[] }>([
  { name: 'a tap that it came up under', steps: [100, 'down', 'click'], done: [] },
  { name: 'a tap on its way', steps: [900, 'place', 'down', 'click'], done: [] },
  { name: 'a finger that was down', steps: [900, 'down', 'place', 900, 'click'], done: [] },
  {
    name: 'a key that was down',
    steps: [900, 'key down', 'place', 900, 'held key', 'click'],
    done: [],
  },
  { name: 'a screen reader at once', steps: [900, 'place', 'click'], done: [] },
  { name: 'a screen reader later', steps: [900, 'place', 900, 'click'], done: ['place'] },
  { name: 'a later tap', steps: [900, 'place', 900, 'down', 'click'], done: ['place'] },
  {
    name: 'the tap after a lost one',
    steps: ['down', 'click', 900, 'down', 'click'],
    done: ['accept'],
  },
])('$name does $done', async ({ steps, done }) => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  said.length = 0;
  const fixture = TestBed.createComponent(MainButtonComponent);
  const button = (fixture.nativeElement as HTMLElement).querySelector('button')!;
  await vi.advanceTimersByTimeAsync(50);

  for (const step of steps) {
    if (step === 'down') button.dispatchEvent(new PointerEvent('pointerdown'));
    else if (step === 'key down') button.dispatchEvent(new KeyboardEvent('keydown'));
    else if (step === 'held key')
      button.dispatchEvent(new KeyboardEvent('keydown', { repeat: true }));
    else if (step === 'click') button.click();
    else if (typeof step === 'string') fixture.componentInstance.label.set(step);
    await vi.advanceTimersByTimeAsync(typeof step === 'number' ? step : 20);
  }

  expect(said).toEqual(done);
});
