import { Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ViewTypeService } from '../../platform/base/page/view-type.service';

/** The place where a picture will be. Whoever shows it opens the player's files at a click. */
@Component({
  selector: 'tq-photo-tile',
  template: `
    <button type="button">
      <i class="icon-paperclip" aria-hidden="true"></i>
      {{
        (viewTypeService.isViewTypeDesktop()
          ? 'profile.document-verification.uploaded_txt'
          : 'pio.load-document'
        ) | translate
      }}
      @if (note(); as text) {
        <small>{{ text }}</small>
      }
    </button>
  `,
  styles: `
    button {
      display: grid;
      place-content: center;
      justify-items: center;
      gap: 4px;
      width: 100%;
      min-height: 132px;
      border: 1.5px dashed var(--control-line);
      border-radius: var(--r-m);
      background: var(--cell);
      font-weight: var(--fw-label);
    }
    button:hover {
      border-color: var(--accent);
    }
    i {
      --icon-size: 26px;
      margin-bottom: 4px;
      color: var(--accent);
    }
    small {
      color: var(--ink-muted);
      font-size: var(--fs-12);
      font-weight: var(--fw-text);
    }
  `,
  imports: [TranslatePipe],
})
export class PhotoTileComponent {
  protected readonly viewTypeService = inject(ViewTypeService);

  readonly note = input<string>();
}
