/*
 * Shows two outside pages in one dialog, with a button for each. The addresses are read from one
 * setting when the component is created. A button only changes the selected option, and the
 * template derives the pressed button and the visible page from it.
 */
import { Component, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { textOf } from '../../../platform/base/configuration/settings';
import { DialogTitleComponent } from '../../../shared/dialogs/dialog-title/dialog-title.component';
import { OutsideFrameComponent } from '../../../shared/links/outside-frame.component';

/** A dialog with the printed offer and its additions, which are outside pages. */
@Component({
  selector: 'tq-additional-list',
  template: `
    <tq-dialog-title [heading]="'lists_and_accessories' | translate" />
    <div class="segment" role="group" [attr.aria-label]="'lists_and_accessories' | translate">
      @for (page of pages; track page.option) {
        <button
          type="button"
          [class.selected]="page.option === selectedOption()"
          [attr.aria-pressed]="page.option === selectedOption()"
          (click)="selectedOption.set(page.option)"
        >
          {{ page.option | translate }}
        </button>
      }
    </div>
    <!-- Both pages load at once and stay loaded, so that each keeps its place. -->
    @for (page of pages; track page.option) {
      <div class="page" [hidden]="page.option !== selectedOption()">
        @if (page.url) {
          <tq-outside-frame [url]="page.url" />
        }
      </div>
    }
  `,
  styleUrl: './additional-list.component.css',
  imports: [DialogTitleComponent, OutsideFrameComponent, TranslatePipe],
})
export class AdditionalListComponent {
  /**
   * One text holds both addresses: "a;b" gives "a" for the lists and "b" for the addition. Without
   * a semicolon the second is undefined, and its page then has a button but no frame.
   */
  private readonly addresses = textOf('externalLinks.download').split(';');

  /**
   * `option` is the translation key of the button as well as the value that is compared with the
   * selection, so it has to be unique.
   */
  protected readonly pages = [
    { option: 'lists', url: this.addresses[0] },
    { option: 'addition', url: this.addresses.at(1) },
  ];
  /**
   * Has to equal one of the options above, otherwise both pages are hidden.
   */
  protected readonly selectedOption = signal('lists');
}
