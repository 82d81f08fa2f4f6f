import { Component, inject, input, output } from '@angular/core';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { TranslationsService } from '../../../platform/start-up/translations.service';
import { firstScreenStands } from '../../../shared/after-first-screen';
import { ArrowsComponent } from '../../../shared/scrolling/arrows.component';
import { HorizontalScrollDirective } from '../../../shared/scrolling/horizontal-scroll.directive';

/** The sports of a list of highlights, one of which is chosen. */
@Component({
  selector: 'tq-highlight-sports',
  templateUrl: './highlight-sports.component.html',
  styleUrl: './highlight-sports.component.css',
  imports: [ArrowsComponent, HorizontalScrollDirective],
})
export class HighlightSportsComponent {
  private readonly translationsService = inject(TranslationsService);
  protected readonly firstScreenStands = firstScreenStands;
  protected readonly viewTypeService = inject(ViewTypeService);

  readonly sports = input.required<string[]>();
  readonly selected = input.required<string | undefined>();
  readonly selectedChange = output<string>();

  protected getShortName(sport: string): string {
    return this.translationsService.getShortName(sport) || sport;
  }
}
