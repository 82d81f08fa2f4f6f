import { Component, computed, ElementRef, inject, input, viewChild } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import type { StoriesSettings } from '../../platform/base/configuration/global-config';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { StorifyMeService } from '../../platform/start-up/storify-me.service';
import { firstScreenStands } from '../after-first-screen';
import { HomeBannerComponent } from '../banners/home-banner.component';
import { StorifymeComponent } from '../banners/storifyme.component';
import { ScrollToTopComponent } from '../scrolling/scroll-to-top.component';
import { PageHeaderComponent } from './page-header.component';
import { SharedPageModule } from './shared-page-module';

/**
 * The frame of a page with a long list: on the phone the header with the main sections, and the scrolling
 * area with banners or stories at its top.
 */
@Component({
  selector: 'tq-page-frame',
  templateUrl: './page-frame.component.html',
  styleUrl: './page-frame.component.css',
  imports: [
    ...SharedPageModule,
    HomeBannerComponent,
    PageHeaderComponent,
    ScrollToTopComponent,
    StorifymeComponent,
  ],
})
export class PageFrameComponent {
  private readonly storifyMeService = inject(StorifyMeService);
  protected readonly viewTypeService = inject(ViewTypeService);

  /** Element id of the banners. A page without it has neither banners nor stories. */
  readonly banner = input<string>();
  /** Whose stories are shown in place of the banners, if the operator has some. */
  readonly pageType = input<keyof StoriesSettings['widgets']>('OFFER');

  protected readonly firstScreenStands = firstScreenStands;
  protected readonly showStorifyMe = computed(
    () => !!this.storifyMeService.getStorifyMeProperties(this.pageType()),
  );
  private readonly content = viewChild.required(IonContent);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /** At once, because the list has just changed, and a press on its way would meet what slides past. */
  scrollToTop(): void {
    // In some layouts of the desktop, the page scrolls together with its banner and the footer.
    const flow = this.element.closest('.page-flow');
    if (flow) flow.scrollTo({ top: 0, behavior: 'instant' });
    else void this.content().scrollToTop();
  }
}
