import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogTitleComponent } from '../../../shared/dialogs/dialog-title/dialog-title.component';
import { OutsideFrameComponent } from '../../../shared/links/outside-frame.component';

/** A dialog with the statistics of a match, which come from an outside page. */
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
