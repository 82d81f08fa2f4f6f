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

/**
 * The parts of the header import the areas of the client, which `shared` must not do. So
 * the shell provides them.
 */
export const PageHeaderToken = new InjectionToken<{
  /** Gets those inputs of `PageHeaderComponent` that concern the title. */
  bar: Type<unknown>;
  navigation: Type<unknown>;
  notices: Type<unknown>;
}>('parts of the page header');

/**
 * The header of a page on the phone. Put it right before the page's `ion-content`. Elements inside it
 * stand under the navigation and stay there while the page scrolls; the navigation slides away. For that,
 * the content needs `[scrollEvents]="true"`. An element with the class `back-bar` stands above the
 * notices, as a title does.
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
  // The styles also set the distance of the content area beside this element.
  encapsulation: ViewEncapsulation.None,
  imports: [NgComponentOutlet],
  host: { '[class.with-navigation]': 'navigation()' },
})
export class PageHeaderComponent {
  protected readonly parts = inject(PageHeaderToken);

  /** The strip with the main sections. */
  readonly navigation = input(false, { transform: booleanAttribute });
  /** Shows a row with the title below the bar. The page passes the title already translated. */
  readonly showToolbar = input(false, { transform: booleanAttribute });
  readonly backEnabled = input(false, { transform: booleanAttribute });
  readonly showH1 = input(true);
  readonly pageTitle = input<string>();
  /** Icon class before the title. */
  readonly toolbarOptionalIcon = input<string>();
  /** Gifts wait at the end of the title row. Not where the player looks after his money and his limits. */
  readonly showGifts = input(true);

  protected readonly titleRow = computed(() => ({
    showToolbar: this.showToolbar(),
    backEnabled: this.backEnabled(),
    showH1: this.showH1(),
    pageTitle: this.pageTitle(),
    toolbarOptionalIcon: this.toolbarOptionalIcon(),
    showGifts: this.showGifts(),
  }));
}
