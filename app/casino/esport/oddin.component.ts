import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { UserProfileService } from '../../account/profile/user-profile.service';
import { ViewTypeService } from '../../platform/base/view-type.service';
import { BreadcrumbBarComponent } from '../../shared/breadcrumbs/breadcrumb-bar.component';
import { PageHeaderComponent } from '../../shared/page-base/page-header.component';
import { SharedPageModule } from '../../shared/page-base/shared-page-module';
import { OddinIframeComponent } from './oddin-iframe.component';

/** The page of esports, which an outside provider draws. */
@Component({
  selector: 'tq-oddin',
  template: `
    @let title = 'global_sport.E' | translate;
    @let isMobile = viewTypeService.isViewTypeMobile();
    @if (isMobile) {
      <tq-page-header showToolbar backEnabled [pageTitle]="title" />
    }
    <ion-content [scrollY]="false">
      <div class="page">
        @if (!isMobile) {
          <tq-breadcrumb-bar [crumbs]="[{ label: title }]" />
        }
        <tq-oddin-iframe />
      </div>
    </ion-content>
  `,
  styles: `
    .page {
      display: flex;
      flex-direction: column;
      height: 100%;
    }
    tq-oddin-iframe {
      flex: 1;
      min-height: 0;
    }
  `,
  imports: [
    BreadcrumbBarComponent,
    OddinIframeComponent,
    PageHeaderComponent,
    SharedPageModule,
    TranslatePipe,
  ],
})
export class OddinComponent {
  protected readonly viewTypeService = inject(ViewTypeService);

  constructor() {
    void inject(UserProfileService).checkAdministrationApproval();
  }
}
