import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ReadFirstDirective } from './read-first.directive';

const pressed: string[] = [];

@Component({
  template: `<button [tqReadFirst]="label()" [readingMs]="readingMs" (click)="press()">
    {{ label() }}
  </button>`,
  imports: [ReadFirstDirective],
})
class MainButtonComponent {
  readonly label = signal('accept');
  readonly stake = signal(100);
  readingMs = () => 500;
  press(): void {
    pressed.push(this.label());
  }
}

it.each([
  { name: 'a press on its way to what stood there', after: [100], counts: [] },
  { name: 'an impatient press', after: [450], counts: [] },
  { name: 'a press after reading', after: [550], counts: ['place'] },
  { name: 'a press that is read sooner', ms: 300, after: [100, 350], counts: ['place'] },
])('$name on a button that has changed its meaning', async ({ ms = 500, after, counts }) => {
  vi.useFakeTimers();
  pressed.length = 0;
  const fixture = TestBed.createComponent(MainButtonComponent);
  const { componentInstance: component } = fixture;
  const element = fixture.nativeElement as Element;
  const button = element.querySelector('button')!;
  component.readingMs = () => (component.stake() ? ms : 0);
  await vi.advanceTimersByTimeAsync(50);
  button.click();
  expect(pressed, 'before').toEqual(['accept']);
  pressed.length = 0;

  component.label.set('place');
  let now = 0;
  for (const at of after) {
    await vi.advanceTimersByTimeAsync(at - now);
    now = at;
    // The player has read the button, whatever else he changes.
    component.stake.set(at);
    TestBed.tick();
    button.click();
  }
  expect(pressed).toEqual(counts);
});
