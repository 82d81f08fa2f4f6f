/*
 * Builds the crumbs of the tournament pages. The list comes with an address and a click handler; a
 * name, if there is one, follows as the last crumb with neither of them.
 */
import { Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BreadcrumbBarComponent } from '../../shared/breadcrumbs/breadcrumb-bar.component';
import { BreadcrumbsService } from '../../shared/breadcrumbs/breadcrumbs.service';

/** The way from the home page to the list of tournaments, or on to one of them. */
@Component({
  selector: 'tq-tournaments-breadcrumbs',
  template: `
    @let list = { label: 'tournament_title' | translate, address: listAddress, open: openList };
    @let name = tournamentName();
    <tq-breadcrumb-bar hasHeading [crumbs]="name ? [list, { label: name }] : [list]" />
  `,
  imports: [BreadcrumbBarComponent, TranslatePipe],
})
export class TournamentsBreadcrumbsComponent {
  private readonly breadcrumbsService = inject(BreadcrumbsService);

  readonly tournamentName = input<string>();

  protected readonly listAddress = this.breadcrumbsService.generateTournamentsPageLinkBC();
  /**
   * An arrow function, because the bar receives it as a bare value and this must still mean the
   * present component when it is called.
   */
  protected readonly openList = (event: MouseEvent): void =>
    this.breadcrumbsService.openTournamentsPageFromBreadcrumbs(event);
}
