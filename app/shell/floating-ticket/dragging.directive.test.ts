import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { MenuController } from '@ionic/angular/menu-controller';
import { DraggingDirective } from './dragging.directive';

const key = 'dragging-element-ticket';

@Component({
  template: `
    <div class="area"></div>
    <button tqDragging=".area" origin="ticket" (onTap)="taps = taps + 1">Ticket</button>
  `,
  imports: [DraggingDirective],
})
class PageComponent {
  taps = 0;
}

/** A button of 60 × 60 in an area that can change its size. */
async function open(stored?: string, area = { width: 360, height: 700 }) {
  localStorage.clear();
  if (stored) localStorage.setItem(key, stored);
  const swipes: boolean[] = [];
  TestBed.configureTestingModule({
    providers: [
      { provide: MenuController, useValue: { swipeGesture: (on: boolean) => swipes.push(on) } },
    ],
  });
  const fixture = TestBed.createComponent(PageComponent);
  const page = fixture.nativeElement as HTMLElement;
  document.body.append(page);
  const button = page.querySelector('button')!;
  Object.defineProperties(button, { offsetWidth: { value: 60 }, offsetHeight: { value: 60 } });
  button.setPointerCapture = () => undefined;
  page.querySelector('.area')!.getBoundingClientRect = () => area as DOMRect;
  await vi.advanceTimersByTimeAsync(150);
  return { area, button, swipes, page: fixture.componentInstance };
}

const place = () => JSON.parse(localStorage.getItem(key) ?? 'null') as unknown;

describe('a dragged button', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  it.each([
    { of: 'no visit before', stored: undefined, at: { x: 300, y: 640 } },
    { of: 'a place inside', stored: '{"x":12.5,"y":80}', at: { x: 12.5, y: 80 } },
    { of: 'a place outside', stored: '{"x":-4,"y":900}', at: { x: 0, y: 640 } },
    { of: 'anything else', stored: '{"x":"left"', at: { x: 300, y: 640 } },
  ])('stands where it belongs after $of', async ({ stored, at }) => {
    const { button } = await open(stored);
    expect(place()).toEqual(at);
    expect(button.style.transform).toBe(`translate(${at.x}px, ${at.y}px)`);
  });

  it('waits for the size of its area, and stays in its corner when the phone is turned', async () => {
    const { area } = await open(undefined, { width: 0, height: 0 });
    expect(place()).toBeNull();

    Object.assign(area, { width: 360, height: 700 });
    await vi.advanceTimersByTimeAsync(100);
    expect(place()).toEqual({ x: 300, y: 640 });

    for (const { size, corner } of [
      { size: { width: 700, height: 360 }, corner: { x: 640, y: 300 } },
      { size: { width: 360, height: 700 }, corner: { x: 300, y: 640 } },
    ]) {
      Object.assign(area, size);
      window.dispatchEvent(new Event('resize'));
      await vi.advanceTimersByTimeAsync(250);
      expect(place()).toEqual(corner);
    }
  });

  it('goes with the finger and is no tap then', async () => {
    const { button, page, swipes } = await open('{"x":100,"y":100}');
    const point = (type: string, pageX: number, pageY: number) =>
      button.dispatchEvent(Object.assign(new Event(type), { pageX, pageY, pointerId: 1 }));
    const click = () => button.dispatchEvent(new MouseEvent('click', { detail: 1 }));

    point('pointerdown', 110, 110);
    point('pointermove', 112, 111);
    point('pointerup', 112, 111);
    click();
    expect(page.taps).toBe(1);

    point('pointerdown', 110, 110);
    expect(swipes.at(-1)).toBe(false);
    point('pointermove', 60, 150);
    point('pointerup', 60, 150);
    click();
    expect(page.taps).toBe(1);
    expect(place()).toEqual({ x: 50, y: 140 });
    expect(swipes.at(-1)).toBe(true);
  });
});
