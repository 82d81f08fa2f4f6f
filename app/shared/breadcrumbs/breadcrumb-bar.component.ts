import { booleanAttribute, Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ContentBoxComponent } from '../content-site/content-box.component';
import { BreadcrumbsService } from './breadcrumbs.service';

export interface Crumb {
  label: string;
  /** The last entry needs no address, because it is the open page. */
  address?: string;
  open?: (event: MouseEvent) => void;
}

/** The links from the home page down to the open page, above them the operator's text on that page. */
@Component({
  selector: 'tq-breadcrumb-bar',
  template: `
    @if (hasText()) {
      <tq-content-box [isGame]="isGame()" />
    }
    <nav [attr.aria-label]="'global.breadcrumbs' | translate">
      @if (slashes()) {
        <i class="icon-arrow-left" aria-hidden="true"></i>
      }
      <a
        [href]="breadcrumbsService.generateHomePageLinkBC()"
        (click)="breadcrumbsService.openHomePageFromBreadcrumbs($event)"
        >{{ 'menu.home' | translate }}</a
      >
      @for (crumb of crumbs(); track $index) {
        @if (slashes()) {
          <span aria-hidden="true">/</span>
        } @else {
          <i class="icon-arrow-right" aria-hidden="true"></i>
        }
        @if ($last && hasHeading()) {
          <span aria-current="page">{{ crumb.label }}</span>
        } @else if ($last) {
          <h1 aria-current="page">{{ crumb.label }}</h1>
        } @else {
          <a [href]="crumb.address" (click)="crumb.open?.($event)">{{ crumb.label }}</a>
        }
      }
    </nav>
  `,
  styleUrl: './breadcrumb-bar.component.css',
  imports: [ContentBoxComponent, TranslatePipe],
})
export class BreadcrumbBarComponent {
  protected readonly breadcrumbsService = inject(BreadcrumbsService);

  /** The entries that follow the home page. */
  readonly crumbs = input.required<Crumb[]>();
  readonly isGame = input(false);
  readonly hasText = input(true);
  /** The page has a heading of its own, so the last entry is none. */
  readonly hasHeading = input(false, { transform: booleanAttribute });
  /** Shows an arrow before the first link and slashes between the links. */
  readonly slashes = input(false, { transform: booleanAttribute });
}
