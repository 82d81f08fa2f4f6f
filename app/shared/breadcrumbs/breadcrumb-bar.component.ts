import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ContentBoxComponent } from '../content-box/content-box.component';

export interface Crumb {
  label: string;
  /** Missing for the last entry, which is the open page itself. */
  address?: string;
  open?: (event: MouseEvent) => void;
}

/** The links from the home page down to the open page, above them the operator's text on that page. */
@Component({
  selector: 'tq-breadcrumb-bar',
  template: `
    <tq-content-box [isGame]="isGame()" />
    <nav [attr.aria-label]="'global.breadcrumbs' | translate">
      @for (crumb of crumbs(); track $index) {
        @if (crumb.address !== undefined) {
          <a [href]="crumb.address" (click)="crumb.open?.($event)">{{ crumb.label }}</a>
          <i class="icon-arrow-right" aria-hidden="true"></i>
        } @else {
          <h1 aria-current="page">{{ crumb.label }}</h1>
        }
      }
    </nav>
  `,
  styleUrl: './breadcrumb-bar.component.css',
  imports: [ContentBoxComponent, TranslatePipe],
})
export class BreadcrumbBarComponent {
  readonly crumbs = input.required<Crumb[]>();
  readonly isGame = input(false);
}
