/*
 * Puts the list of tournaments into the common page frame, under a heading meant for screen
 * readers. On the desktop the breadcrumbs and the footer follow. The breadcrumbs get no name here,
 * so the list is their last crumb. The page keeps no state of its own and leaves loading and
 * filtering to the list component.
 */
import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { FooterComponent } from '../../shared/footer/footer.component';
import { PageFrameComponent } from '../../shared/page-base/page-frame.component';
import { TournamentOverviewComponent } from './tournament-overview.component';
import { TournamentsBreadcrumbsComponent } from './tournaments-breadcrumbs.component';

@Component({
  selector: 'tq-tournament-overview-page',
  template: `
    <tq-page-frame>
      <div class="page">
        <h1 class="visually-hidden">{{ 'tournament_title' | translate }}</h1>
        <tq-tournament-overview />
        @if (viewTypeService.isViewTypeDesktop()) {
          <tq-tournaments-breadcrumbs />
          <tq-footer />
        }
      </div>
    </tq-page-frame>
  `,
  styleUrl: './tournament-pages.css',
  imports: [
    FooterComponent,
    PageFrameComponent,
    TournamentOverviewComponent,
    TournamentsBreadcrumbsComponent,
    TranslatePipe,
  ],
})
export class TournamentOverviewPageComponent {
  protected readonly viewTypeService = inject(ViewTypeService);
}
