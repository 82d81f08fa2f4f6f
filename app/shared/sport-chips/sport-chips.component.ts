import { Component, inject, input, output, ViewEncapsulation } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { TranslationsService } from '../../platform/start-up/translations.service';
import { HighlightedSportKey } from '../highlighted-sport-key';
import { HorizontalScrollDirective } from '../scrolling/horizontal-scroll.directive';

/**
 * A strip of buttons to choose a sport. Buttons of the class "sport-chip" that a page places inside
 * stand first.
 */
@Component({
  selector: 'tq-sport-chips',
  templateUrl: './sport-chips.component.html',
  styleUrl: './sport-chips.component.css',
  // These styles also apply to the buttons that a page places inside.
  encapsulation: ViewEncapsulation.None,
  imports: [HorizontalScrollDirective, TranslatePipe],
})
export class SportChipsComponent {
  private readonly translationsService = inject(TranslationsService);

  readonly sports = input.required<{ id: string; count?: number }[]>();
  readonly selected = input.required<string>();
  readonly showCountForMatches = input(false);
  /** Followed by the sport, the class by which operators style its icon. */
  readonly iconClass = input('sport-');
  readonly selectedChange = output<string>();

  protected readonly HighlightedSportKey = HighlightedSportKey;

  protected getShortSportName(sport: string): string {
    return this.translationsService.getShortName(sport) || sport;
  }
}
