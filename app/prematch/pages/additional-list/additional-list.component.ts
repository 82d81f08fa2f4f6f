import { Component, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { textOf } from '../../../platform/base/configuration/settings';
import { DialogTitleComponent } from '../../../shared/dialogs/dialog-title/dialog-title.component';
import { OutsideFrameComponent } from '../../../shared/links/outside-frame.component';

/** A dialog with the operator's printed lists and their additions, each on an outside page. */
@Component({
  selector: 'tq-additional-list',
  template: `
    <tq-dialog-title [heading]="'lists_and_accessories' | translate" />
    <div class="segment">
      @for (page of pages; track page.key) {
        <button
          type="button"
          [class.selected]="page.key === selectedOption()"
          [attr.aria-pressed]="page.key === selectedOption()"
          (click)="selectedOption.set(page.key)"
        >
          {{ page.key | translate }}
        </button>
      }
    </div>
    @for (page of pages; track page.key) {
      @if (page.url) {
        <tq-outside-frame [url]="page.url" [hidden]="page.key !== selectedOption()" />
      }
    }
  `,
  styleUrl: './additional-list.component.css',
  imports: [DialogTitleComponent, OutsideFrameComponent, TranslatePipe],
})
export class AdditionalListComponent {
  /** Both pages are loaded at once, so that each stays as the player left it when he changes the tab. */
  protected readonly pages = readPages();
  protected readonly selectedOption = signal('lists');
}

/** Configured as "lists;additions". */
function readPages(): { key: string; url: string }[] {
  const urls = textOf('externalLinks.download').split(';');
  return ['lists', 'addition'].map((key, place) => ({ key, url: urls[place] ?? '' }));
}
