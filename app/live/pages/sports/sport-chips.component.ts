import { Component, inject, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { TranslationsService } from '../../../platform/start-up/translations.service';
import { HighlightedSportKey } from '../../../shared/highlighted-sport-key';
import { HorizontalScrollDirective } from '../../../shared/scrolling/horizontal-scroll.directive';

/**
 * The buttons to choose a sport: a strip on the phone, a narrow column beside the list on the desktop.
 */
@Component({
  selector: 'tq-sport-chips',
  templateUrl: './sport-chips.component.html',
  styleUrls: ['../../../shared/sport-chips.css', './sport-chips.component.css'],
  host: { '[class.rail]': 'isRail()' },
  imports: [HorizontalScrollDirective, TranslatePipe],
})
export class SportChipsComponent {
  private readonly translationsService = inject(TranslationsService);

  readonly sports = input.required<{ id: string; count?: number }[]>();
  readonly selected = input.required<string>();
  readonly isRail = input(false);
  readonly selectedChange = output<string>();

  protected readonly HighlightedSportKey = HighlightedSportKey;

  protected getShortSportName(sport: string): string {
    return this.translationsService.getShortName(sport) || sport;
  }
}
