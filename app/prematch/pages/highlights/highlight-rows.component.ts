import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, contentChild, input, linkedSignal, TemplateRef } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import { MoreRowsComponent } from '../../../shared/scrolling/more-rows.component';
import type { HighlightList } from '../../state/highlight-list';
import { HighlightMatches } from '../../state/highlight-matches';

const PREVIEW_ROWS = 5;

/** The matches of a list of highlights. The template inside this element draws each of them. */
@Component({
  selector: 'tq-highlight-rows',
  templateUrl: './highlight-rows.component.html',
  styleUrl: './highlight-rows.component.css',
  imports: [MoreRowsComponent, NgTemplateOutlet, NotLoadedComponent, TranslatePipe],
})
export class HighlightRowsComponent {
  readonly list = input.required<HighlightList>();
  readonly sport = input.required<string | undefined>();
  /** Shows only the first matches, as on the start page. */
  readonly isPreview = input.required<boolean>();
  /** Number of rows that are added at a time. */
  readonly step = input.required<number>();
  readonly threshold = input.required<string>();

  protected readonly row = contentChild.required(TemplateRef);
  protected readonly matches = new HighlightMatches(
    this.list,
    this.sport,
    computed(() => (this.isPreview() ? PREVIEW_ROWS : undefined)),
  );
  /** After a change of sport, the list begins with one step again. */
  protected readonly loadStep = linkedSignal({
    source: this.sport,
    computation: () => this.step(),
  });
  protected readonly shownMatches = computed(() => this.matches.get()?.slice(0, this.loadStep()));
  protected readonly waitingRows = Array(PREVIEW_ROWS);
}
