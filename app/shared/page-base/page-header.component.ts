import { NgComponentOutlet } from '@angular/common';
import {
  booleanAttribute,
  Component,
  computed,
  inject,
  InjectionToken,
  input,
  Type,
  ViewEncapsulation,
} from '@angular/core';

/** These parts know the areas of the client, so they stand above them; the shell provides them. */
export const PageHeaderToken = new InjectionToken<{
  /** Takes the inputs of `PageHeaderComponent` that concern the title. */
  bar: Type<unknown>;
  navigation: Type<unknown>;
  notices: Type<unknown>;
}>('parts of the page header');

/**
 * The head of a phone's page, placed right before its `ion-content`. What is put inside follows under
 * the navigation and stays when the page is scrolled, while the navigation makes room; for that the
 * content needs `[scrollEvents]="true"`. A `.back-bar` comes before the notices, as a title does.
 */
@Component({
  selector: 'tq-page-header',
  template: `
    <ng-container *ngComponentOutlet="parts.bar; inputs: titleRow()" />
    <div class="page-header--below">
      @if (navigation()) {
        <ng-container *ngComponentOutlet="parts.navigation" />
      }
      <ng-content select=".back-bar" />
      <ng-container *ngComponentOutlet="parts.notices" />
      <ng-content />
    </div>
  `,
  styleUrl: './page-header.component.css',
  // The content area beside this element keeps clear of the navigation.
  encapsulation: ViewEncapsulation.None,
  imports: [NgComponentOutlet],
  host: { '[class.with-navigation]': 'navigation()', '[class.with-title]': 'showToolbar()' },
})
export class PageHeaderComponent {
  protected readonly parts = inject(PageHeaderToken);

  /** The strip with the main sections. */
  readonly navigation = input(false, { transform: booleanAttribute });
  /** A row under the bar with the title, which the page gives in the player's language. */
  readonly showToolbar = input(false, { transform: booleanAttribute });
  readonly backEnabled = input(false, { transform: booleanAttribute });
  readonly showH1 = input(true);
  readonly pageTitle = input<string>();
  /** Icon class before the title. */
  readonly toolbarOptionalIcon = input<string>();

  protected readonly titleRow = computed(() => ({
    showToolbar: this.showToolbar(),
    backEnabled: this.backEnabled(),
    showH1: this.showH1(),
    pageTitle: this.pageTitle(),
    toolbarOptionalIcon: this.toolbarOptionalIcon(),
  }));
}
