import { Component, computed, DestroyRef, inject, input, model } from '@angular/core';
import { IonInfiniteScroll } from '@ionic/angular/ion-infinite-scroll';
import { IonInfiniteScrollContent } from '@ionic/angular/ion-infinite-scroll-content';

/** Gives the kit time to show that more rows come. */
const PAUSE_MS = 100;

/** Stands below the rows of a long list, which draws only the first `shown` ones of all. */
@Component({
  selector: 'tq-more-rows',
  template: `
    @if (hasMore()) {
      <ion-infinite-scroll [threshold]="threshold()" (ionInfinite)="showMore($event)">
        <ion-infinite-scroll-content loadingSpinner="bubbles" />
      </ion-infinite-scroll>
    }
  `,
  imports: [IonInfiniteScroll, IonInfiniteScrollContent],
})
export class MoreRowsComponent {
  readonly shown = model.required<number>();
  readonly all = input.required<number>();
  /** So many rows join the list at a time. */
  readonly step = input.required<number>();
  /** How near its end the player must come: pixels, or a share of the window. */
  readonly threshold = input('10%');

  /** The first step comes by itself. */
  protected readonly hasMore = computed(
    () => this.all() > this.shown() && this.shown() >= this.step(),
  );

  private timer?: ReturnType<typeof setTimeout>;

  constructor() {
    inject(DestroyRef).onDestroy(() => clearTimeout(this.timer));
  }

  protected showMore({ target }: { target: HTMLIonInfiniteScrollElement }): void {
    this.timer = setTimeout(() => {
      this.shown.update((count) => count + this.step());
      void target.complete();
    }, PAUSE_MS);
  }
}
