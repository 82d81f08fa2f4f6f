const PAUSE_MS = 3000;
/** Browsers without an event for the end of scrolling. */
const SETTLE_MS = 150;

/**
 * Leafs through a strip of slides that holds the same slides twice, so that it never ends. The first
 * touch of the player stops it for good; whoever asks for less motion leafs alone.
 */
export class EndlessStrip {
  private readonly listening = new AbortController();
  private timer?: ReturnType<typeof setInterval>;
  private settling?: ReturnType<typeof setTimeout>;

  constructor(
    private readonly strip: HTMLElement,
    private readonly slideCount: number,
  ) {
    if (slideCount < 2) return;
    const { signal } = this.listening;
    const options = { signal, passive: true };
    for (const sign of ['pointerdown', 'wheel', 'focusin']) {
      strip.addEventListener(sign, () => this.takeOver(), options);
    }
    strip.addEventListener('scroll', () => this.wait(), options);
    if (!matchMedia('(prefers-reduced-motion: reduce)').matches) {
      this.timer = setInterval(() => this.showNext(), PAUSE_MS);
    }
  }

  stop(): void {
    this.listening.abort();
    clearInterval(this.timer);
    clearTimeout(this.settling);
  }

  private takeOver(): void {
    clearInterval(this.timer);
    this.moveToMiddle();
  }

  private wait(): void {
    clearTimeout(this.settling);
    this.settling = setTimeout(() => this.moveToMiddle(), SETTLE_MS);
  }

  private showNext(): void {
    // Pages that wait in the stack have no size.
    if (this.strip.offsetWidth === 0) return;
    this.moveToMiddle();
    this.strip.scrollBy({ left: this.slideWidth, behavior: 'smooth' });
  }

  private get slideWidth(): number {
    return this.strip.scrollWidth / (2 * this.slideCount);
  }

  /** To the same slide where there are others on both sides of it. */
  private moveToMiddle(): void {
    const place = this.strip.scrollLeft / this.slideWidth;
    const isBetween = Math.abs(place - Math.round(place)) > 0.02;
    if (isBetween) return;
    const round = this.slideWidth * this.slideCount;
    if (place < 0.5) this.strip.scrollLeft += round;
    else if (place > this.slideCount + 0.5) this.strip.scrollLeft -= round;
  }
}
