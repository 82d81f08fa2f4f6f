import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { scan } from 'rxjs';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import { BreadcrumbBarComponent } from '../../shared/breadcrumbs/breadcrumb-bar.component';
import { NamedPlaceComponent } from '../../shared/named-place.component';
import { onEachVisit } from '../../shared/page-base/is-covered';
import { PageHeaderComponent } from '../../shared/page-base/page-header.component';
import { SharedPageModule } from '../../shared/page-base/shared-page-module';
import { UserProfileService } from '../../shared/player/user-profile.service';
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
          <tq-oddin-breadcrumbs>
            <tq-breadcrumb-bar [crumbs]="[{ label: title }]" />
          </tq-oddin-breadcrumbs>
        }
        <!-- The provider keeps the bets of the player for whom it was drawn. -->
        @for (session of [endedSessions()]; track session) {
          <tq-oddin-iframe />
        }
      </div>
    </ion-content>
  `,
  styles: `
    .page {
      display: flex;
      flex-direction: column;
      height: 100%;
    }
    tq-breadcrumb-bar {
      width: 100%;
      max-width: var(--page-max);
      margin: 0 auto;
    }
    tq-oddin-iframe {
      flex: 1;
      min-height: 0;
    }
  `,
  imports: [
    BreadcrumbBarComponent,
    NamedPlaceComponent,
    OddinIframeComponent,
    PageHeaderComponent,
    SharedPageModule,
    TranslatePipe,
  ],
})
export class OddinComponent {
  protected readonly viewTypeService = inject(ViewTypeService);
  protected readonly endedSessions = toSignal(
    inject(AuthStateService).ended.pipe(scan((count) => count + 1, 0)),
    { initialValue: 0 },
  );

  constructor() {
    const userProfileService = inject(UserProfileService);
    onEachVisit(() => void userProfileService.checkAdministrationApproval());
  }
}
