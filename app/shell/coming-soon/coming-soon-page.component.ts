import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@ngx-translate/core';
import { NestedIonContentScrollDirective } from '../../platform/start-up/nested-ion-content-scroll.directive';
import { ScrollbarDesignDirective } from '../../platform/start-up/scrollbar-design.directive';
import { ViewTypeService } from '../../platform/base/view-type.service';
import { OfferNavService } from '../../prematch/state/offer-nav.service';
import { PageHeaderComponent } from '../../shared/page-base/page-header.component';
import { PageData } from '../paths/page-data';

/** Stands in for a page that is still being built. */
@Component({
  selector: 'tq-coming-soon-page',
  templateUrl: './coming-soon-page.component.html',
  imports: [
    IonContent,
    NestedIonContentScrollDirective,
    PageHeaderComponent,
    ScrollbarDesignDirective,
    TranslatePipe,
  ],
})
export class ComingSoonPageComponent {
  protected readonly viewTypeService = inject(ViewTypeService);
  protected readonly offerNavService = inject(OfferNavService);
  private readonly pageData = inject(ActivatedRoute).snapshot.data as Partial<PageData>;
  protected readonly titleKey = titleKey(this.pageData);
  /** Pages of the account belong to none of the main sections. */
  protected readonly isAccountPage = Boolean(this.pageData.title?.startsWith('profile/'));
}

/** Some pages share a title; their origin is different. */
function titleKey({ origin, title }: Partial<PageData>): string {
  return `page.${origin ?? title}`;
}
