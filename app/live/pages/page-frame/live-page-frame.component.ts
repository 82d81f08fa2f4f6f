import { Component, inject, input } from '@angular/core';
import { ViewTypeService } from '../../../platform/base/view-type.service';
import { PageHeaderComponent } from '../../../shared/page-base/page-header.component';
import { SharedPageModule } from '../../../shared/page-base/shared-page-module';

/** Header and scrolling area of the live pages that look the same on every device. */
@Component({
  selector: 'tq-live-page-frame',
  template: `
    @let isMobile = viewTypeService.isViewTypeMobile();
    @if (isMobile) {
      <tq-page-header navigation />
    }
    <ion-content
      tqScrollbarDesign
      tqNestedIonContentScroll
      parentClass="app-container--nested-scroll"
      ionScrollListener
      [scrollEvents]="isMobile"
    >
      <h1 class="visually-hidden">{{ heading() }}</h1>
      <ng-content />
    </ion-content>
  `,
  styles: ':host { display: contents; }',
  imports: [...SharedPageModule, PageHeaderComponent],
})
export class LivePageFrameComponent {
  protected readonly viewTypeService = inject(ViewTypeService);

  /** Only for screen readers. Others see the name of the page in the tabs above it. */
  readonly heading = input.required<string>();
}
