/** When the mouse has moved further than this, it is a drag and not a click. */
const clickTolerancePx = 5;
/** Speeds are in pixels per this time. */
const frameMs = 16;
/** After the release, the strip keeps this part of its speed in each frame, and stops below `slowest`. */
const friction = 0.95;
const slowest = 0.5;
/** When the mouse has rested this long before the release, the strip stops at once. */
const restMs = 100;

/**
 * Lets the mouse drag a horizontal strip, which glides on after the release.
 * Touch is left to the browser.
 */
export class MouseDrag {
  private readonly listening = new AbortController();
  private start: { x: number; offset: number } | undefined;
  private last = { x: 0, time: 0 };
  private velocity = 0;
  private moved = false;
  private frame = 0;

  constructor(private readonly strip: HTMLElement) {
    const { signal } = this.listening;
    strip.addEventListener('mousedown', (event) => this.begin(event), { signal });
    strip.addEventListener('mousemove', (event) => this.move(event), { signal });
    strip.addEventListener('mouseup', (event) => this.release(event), { signal });
    strip.addEventListener('mouseleave', (event) => this.leave(event), { signal });
    // The browser would start to drag the link or picture itself, which ends our drag.
    strip.addEventListener('dragstart', (event) => event.preventDefault(), { signal });
    strip.addEventListener('click', (event) => this.swallow(event), { signal, capture: true });
  }

  stop(): void {
    this.listening.abort();
    cancelAnimationFrame(this.frame);
  }

  private begin(event: MouseEvent): void {
    if (event.button !== 0) return;
    cancelAnimationFrame(this.frame);
    this.start = { x: event.pageX, offset: this.strip.scrollLeft };
    this.last = { x: event.pageX, time: event.timeStamp };
    this.velocity = 0;
    this.moved = false;
    this.strip.classList.add('dragging');
  }

  private move(event: MouseEvent): void {
    const start = this.start;
    if (!start) return;
    event.preventDefault();
    const elapsedMs = event.timeStamp - this.last.time;
    if (elapsedMs > 0) this.velocity = ((event.pageX - this.last.x) / elapsedMs) * frameMs;
    this.last = { x: event.pageX, time: event.timeStamp };
    this.moved ||= Math.abs(event.pageX - start.x) > clickTolerancePx;
    this.nextFrame(() => (this.strip.scrollLeft = start.offset - (this.last.x - start.x)));
  }

  private release(event: MouseEvent): void {
    if (!this.start) return;
    this.start = undefined;
    this.strip.classList.remove('dragging');
    const still = matchMedia('(prefers-reduced-motion: reduce)').matches;
    if (!still && event.timeStamp - this.last.time < restMs) this.nextFrame(() => this.glide());
  }

  private leave(event: MouseEvent): void {
    this.release(event);
    // The button is released outside the strip, so no click follows that would have to be ignored.
    this.moved = false;
  }

  private glide(): void {
    if (Math.abs(this.velocity) < slowest) return;
    this.strip.scrollLeft -= this.velocity;
    this.velocity *= friction;
    this.nextFrame(() => this.glide());
  }

  private swallow(event: MouseEvent): void {
    if (!this.moved) return;
    this.moved = false;
    event.preventDefault();
    event.stopImmediatePropagation();
  }

  private nextFrame(action: () => void): void {
    cancelAnimationFrame(this.frame);
    this.frame = requestAnimationFrame(action);
  }
}
