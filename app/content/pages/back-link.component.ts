import { Component, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';

/** Leads from a single text up to the page that lists all texts of its kind. */
@Component({
  selector: 'tq-back-link',
  template: `
    <a class="text-link" [routerLink]="path()">
      <i class="icon-default-sm icon-arrow-left" aria-hidden="true"></i>
      {{ 'global.back' | translate }}
    </a>
  `,
  styles: `
    :host {
      display: block;
      margin: -8px 0 8px;
    }
  `,
  imports: [RouterLink, TranslatePipe],
})
export class BackLinkComponent {
  readonly path = input.required<string>();
}
