import { Component, signal, ViewEncapsulation } from '@angular/core';
import { ScrollHideConfig } from '../scrolling/scroll-hide.directive';

/** Base class of the pages. It holds how their header and footer move when the page scrolls. */
@Component({ selector: 'tq-base-nav', template: '', encapsulation: ViewEncapsulation.None })
export class BaseNavComponent {
  readonly headerScrollConfig: ScrollHideConfig = {
    cssProperty: 'transform',
    maxValue: 56,
    type: 'HEADER',
  };
  readonly footerScrollConfig: ScrollHideConfig = { cssProperty: 'transform', type: 'FOOTER' };
  readonly showFab = signal(false);

  showFabHandler(show: boolean): void {
    this.showFab.set(show);
  }
}
