/*
 * Draws a breadcrumb bar with a single crumb, the translated menu label of the results. The label
 * is a signal, so the crumb is built anew when its text changes.
 */
import { Component, computed } from '@angular/core';
import { translate } from '@ngx-translate/core';
import { BreadcrumbBarComponent } from '../../../shared/breadcrumbs/breadcrumb-bar.component';

/** The way from the results back to the home page. */
@Component({
  selector: 'tq-result-breadcrumbs',
  template: `<tq-breadcrumb-bar slashes hasHeading [crumbs]="crumbs()" />`,
  imports: [BreadcrumbBarComponent],
})
export class ResultBreadcrumbsComponent {
  private readonly label = translate('header.main_menu_results');
  protected readonly crumbs = computed(() => [{ label: String(this.label()) }]);
}
