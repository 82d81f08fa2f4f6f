import { Component, computed, effect, ElementRef, inject, input, viewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { toFullDay } from '../../platform/base/figures/local-time';
import { EndlessStrip } from '../../shared/banners/endless-strip';
import { repeatSlides } from '../../shared/banners/repeat-slides';

export interface WinnerSlide {
  /** Level of the operator's own jackpot. It gives the coin its metal. */
  level?: string;
  /** Class by which operators style the slides of this level. */
  style: string;
  /** Class of the icon. */
  sign: string;
  name: string;
  date: number;
  /** With its currency. */
  amount: string;
}

/** One winner at a time, in a line that moves on by itself. */
@Component({
  selector: 'tq-winner-slides',
  template: `
    <div
      #strip
      class="strip scroll-x"
      tabindex="0"
      role="group"
      [attr.aria-label]="'details-last-winner' | translate"
    >
      @for (slide of slides(); track $index) {
        <p
          [class]="'casino-winners--inline ' + slide.style"
          [attr.aria-hidden]="$index >= winners().length || null"
        >
          <span [class]="slide.level"><i [class]="slide.sign" aria-hidden="true"></i></span>
          <b class="ellipsis">{{ slide.name }}</b>
          <time>{{ toDay(slide.date) }}</time>
          <strong>{{ slide.amount }}</strong>
        </p>
      }
    </div>
  `,
  styleUrls: ['./jackpots.css', './winner-slides.component.css'],
  imports: [TranslatePipe],
})
export class WinnerSlidesComponent {
  readonly winners = input.required<WinnerSlide[]>();

  protected readonly toDay = toFullDay;
  protected readonly slides = computed(() => repeatSlides(this.winners(), 1));
  private readonly count = computed(() => this.winners().length);
  private readonly strip = viewChild.required<ElementRef<HTMLElement>>('strip');

  constructor() {
    const area = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    effect((onCleanup) => {
      if (this.count() < 2) return;
      const strip = new EndlessStrip(this.strip().nativeElement, area, this.count());
      onCleanup(() => strip.stop());
    });
  }
}
