import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { HorizontalScrollDirective } from './horizontal-scroll.directive';

@Component({
  template: `
    <div horizontalScroll [selectedValue]="selected()">
      @for (width of widths; track $index) {
        <button [attr.targetValue]="$index" (click)="clicks.push($index)">{{ width }}</button>
      }
    </div>
  `,
  imports: [HorizontalScrollDirective],
})
class StripComponent {
  readonly selected = signal<number | null>(null);
  readonly widths = [80, 0, 120, 100, 100];
  readonly clicks: number[] = [];
}

async function showStrip() {
  const fixture = TestBed.createComponent(StripComponent);
  const settled = () => vi.advanceTimersByTimeAsync(100);
  await settled();
  const strip = (fixture.nativeElement as HTMLElement).querySelector('div')!;
  for (const item of strip.children) {
    Object.defineProperty(item, 'offsetWidth', { value: Number(item.textContent) });
  }
  const mouse = (type: string, pageX = 0) => {
    const event = new MouseEvent(type, { bubbles: true, cancelable: true });
    Object.defineProperties(event, {
      pageX: { value: pageX },
      timeStamp: { value: performance.now() },
    });
    strip.children[0].dispatchEvent(event);
  };
  mouse('mouseenter');
  await vi.dynamicImportSettled();
  return { page: fixture.componentInstance, strip, mouse, settled };
}

describe('HorizontalScrollDirective', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  it('brings the selected item into view, without counting hidden items', async () => {
    const { page, strip, settled } = await showStrip();

    page.selected.set(3);
    await settled();

    expect(strip.scrollLeft).toBe(80 + 120 - 60);
  });

  it('leaves a dragged strip where the player put it', async () => {
    const { page, strip, mouse, settled } = await showStrip();
    page.selected.set(3);
    await settled();

    mouse('mousedown', 300);
    mouse('mousemove', 200);
    await settled();
    mouse('mouseup', 200);
    await settled();

    expect(strip.scrollLeft).toBe(140 + 100);
  });

  it.each([
    { way: 5, clicks: [0] },
    { way: 6, clicks: [] },
    { way: -6, clicks: [] },
  ])('after a drag of $way px the click reaches $clicks', async ({ way, clicks }) => {
    const { page, mouse } = await showStrip();

    mouse('mousedown', 100);
    mouse('mousemove', 100 + way);
    mouse('mouseup', 100 + way);
    mouse('click');
    expect(page.clicks).toEqual(clicks);

    mouse('click');
    expect(page.clicks, 'a click of its own').toEqual([...clicks, 0]);
  });
});
