import {
  afterNextRender,
  DestroyRef,
  Directive,
  ElementRef,
  inject,
  input,
  output,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MenuController } from '@ionic/angular/menu-controller';
import { debounceTime, filter, fromEvent, interval, map, startWith, switchMap, take } from 'rxjs';
import { browserStorage } from '../../platform/base/storage/browser-storage';
import type { BrowserKey } from '../../platform/base/storage/stored-keys';

interface Position {
  x: number;
  y: number;
}

/** Lies beyond every edge, so that the nearest place inside the boundary is its lower right corner. */
const corner: Position = { x: 9999, y: 9999 };
/** A finger moves a little even when it only taps. */
const clickTolerancePx = 5;
const resizePauseMs = 100;
const measureEveryMs = 100;

/**
 * Lets the player drag an element to any place inside a boundary. The place is kept for the next visit.
 */
@Directive({
  selector: '[tqDragging]',
  host: {
    '[style.touch-action]': '"none"',
    '(pointerdown)': 'begin($event)',
    '(pointermove)': 'drag($event)',
    '(pointerup)': 'end()',
    '(pointercancel)': 'end()',
    '(click)': 'tap($event)',
  },
})
export class DraggingDirective {
  private readonly menuController = inject(MenuController);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /** Name under which the place is kept: elements with different origins have different places. */
  readonly origin = input<string>();
  /** Selector of the element that the dragged one cannot leave. */
  readonly boundary = input.required<string>({ alias: 'tqDragging' });
  /** Not for the click with which a drag ends. */
  readonly onTap = output();

  private position = corner;
  /** The farthest place when the element was last put inside the boundary. */
  private farthest?: Position;
  /** Where the pointer and the element were at the start. */
  private start?: { pointer: Position; position: Position };
  private isDragged = false;

  constructor() {
    const destroyRef = inject(DestroyRef);
    afterNextRender(() => {
      this.place(this.readPosition());
      fromEvent(window, 'resize')
        .pipe(
          debounceTime(resizePauseMs),
          startWith(undefined),
          // The page may not be laid out yet; then the boundary has no size.
          switchMap(() =>
            interval(measureEveryMs).pipe(
              map(() => this.limits()),
              filter(Boolean),
              take(1),
            ),
          ),
          takeUntilDestroyed(destroyRef),
        )
        .subscribe((farthest) => {
          this.keep(this.clamp(this.followEdges(this.readPosition(), farthest)));
          this.farthest = farthest;
        });
    });
  }

  protected begin({ pageX, pageY, pointerId }: PointerEvent): void {
    this.start = { pointer: { x: pageX, y: pageY }, position: this.position };
    this.isDragged = false;
    this.element.setPointerCapture(pointerId);
    // The side menu would take the same movement for a swipe that opens it.
    void this.menuController.swipeGesture(false, 'sideMenu');
  }

  protected drag({ pageX, pageY }: PointerEvent): void {
    if (!this.start) return;
    const { pointer, position } = this.start;
    const way = { x: pageX - pointer.x, y: pageY - pointer.y };
    this.isDragged ||= Math.hypot(way.x, way.y) > clickTolerancePx;
    if (this.isDragged) this.place(this.clamp({ x: position.x + way.x, y: position.y + way.y }));
  }

  protected end(): void {
    if (!this.start) return;
    this.start = undefined;
    void this.menuController.swipeGesture(true, 'sideMenu');
    if (this.isDragged) this.keep(this.position);
  }

  protected tap(event: MouseEvent): void {
    event.preventDefault();
    event.stopPropagation();
    // The browser sends a click after a drag too, and that is no tap. A click by keyboard
    // (detail 0) always counts.
    if (!this.isDragged || event.detail === 0) this.onTap.emit();
  }

  private place(position: Position): void {
    this.position = position;
    this.element.style.transform = `translate(${position.x}px, ${position.y}px)`;
    this.element.style.setProperty('--dragged-down', `${position.y}px`);
  }

  private keep(position: Position): void {
    browserStorage.setItem(this.storageKey(), JSON.stringify(position));
    this.place(position);
  }

  private readPosition(): Position {
    try {
      const { x, y } = JSON.parse(browserStorage.getItem(this.storageKey()) ?? '') as Position;
      if (Number.isFinite(x) && Number.isFinite(y)) return { x, y };
    } catch {
      // Nothing is stored, or something that this client did not write.
    }
    return corner;
  }

  private storageKey(): BrowserKey {
    const origin = this.origin();
    return origin ? `dragging-element-${origin}` : 'dragging-element';
  }

  /** The farthest place inside the boundary; undefined while the boundary has no size. */
  private limits(): Position | undefined {
    const box = document.querySelector(this.boundary())?.getBoundingClientRect();
    if (!box?.width || !box.height) return undefined;
    const { offsetWidth, offsetHeight } = this.element;
    return { x: Math.max(0, box.width - offsetWidth), y: Math.max(0, box.height - offsetHeight) };
  }

  /** What stands at the right or lower edge stays there when the player turns his phone. */
  private followEdges({ x, y }: Position, farthest: Position): Position {
    const former = this.farthest;
    return {
      x: x === former?.x ? farthest.x : x,
      y: y === former?.y ? farthest.y : y,
    };
  }

  private clamp({ x, y }: Position): Position {
    const limits = this.limits();
    if (!limits) return { x, y };
    return { x: Math.min(Math.max(x, 0), limits.x), y: Math.min(Math.max(y, 0), limits.y) };
  }
}
