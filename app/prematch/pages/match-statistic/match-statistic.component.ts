import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogTitleComponent } from '../../../shared/dialogs/dialog-title/dialog-title.component';
import { OutsideFrameComponent } from '../../../shared/links/outside-frame.component';

/** The outside statistics page of a match in a dialog. */
@Component({
  selector: 'tq-match-statistic',
  template: `
    <tq-dialog-title [heading]="'match.statistics' | translate" />
    <div class="stats-iframe--wrapper">
      <tq-outside-frame [url]="url()" [isolated]="true" />
    </div>
  `,
  styleUrl: './match-statistic.component.css',
  imports: [DialogTitleComponent, OutsideFrameComponent, TranslatePipe],
})
export class MatchStatisticComponent {
  readonly url = input.required<string>();
}
