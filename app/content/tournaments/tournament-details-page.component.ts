/*
 * Frames the details of one tournament and passes two things between them and the page. The name
 * comes up from the details and goes to the heading and, on the desktop, to the breadcrumbs.
 * Whether the page is in view goes down to the details, which time their reloads by it.
 */
import { Component, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { PageFrameComponent } from '../../shared/page-base/page-frame.component';
import { TournamentDetailsComponent } from './tournament-details.component';
import { TournamentsBreadcrumbsComponent } from './tournaments-breadcrumbs.component';

@Component({
  selector: 'tq-tournament-details-page',
  template: `
    <tq-page-frame>
      <div class="page">
        <h1 class="visually-hidden">{{ tournamentName() ?? ('tournament_title' | translate) }}</h1>
        <tq-tournament-details
          [isShown]="isShown()"
          (setTournamentName)="tournamentName.set($event)"
        />
        @if (viewTypeService.isViewTypeDesktop()) {
          <tq-tournaments-breadcrumbs [tournamentName]="tournamentName()" />
        }
      </div>
    </tq-page-frame>
  `,
  styleUrl: './tournament-pages.css',
  imports: [
    PageFrameComponent,
    TournamentDetailsComponent,
    TournamentsBreadcrumbsComponent,
    TranslatePipe,
  ],
})
export class TournamentDetailsPageComponent {
  protected readonly viewTypeService = inject(ViewTypeService);

  /**
   * Stays undefined until a tournament has been found. Till then the heading falls back on the
   * general title and the breadcrumbs end at the list.
   */
  protected readonly tournamentName = signal<string | undefined>(undefined);
  protected readonly isShown = signal(true);

  /** Called by the page stack each time the page is shown. */
  ionViewWillEnter(): void {
    this.isShown.set(true);
  }

  /**
   * The details live on under the covering page, so without this their timer would keep asking the
   * server.
   */
  ionViewWillLeave(): void {
    this.isShown.set(false);
  }
}
