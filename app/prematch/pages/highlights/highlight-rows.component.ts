import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, contentChild, input, linkedSignal, TemplateRef } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import { MoreRowsComponent } from '../../../shared/scrolling/more-rows.component';
import type { HighlightList } from '../../state/highlight-list';
import { HighlightMatches } from '../../state/highlight-matches';

const PREVIEW_ROWS = 5;

/** The matches of a list of highlights, each drawn with the template that is put inside. */
@Component({
  selector: 'tq-highlight-rows',
  templateUrl: './highlight-rows.component.html',
  styleUrl: './highlight-rows.component.css',
  imports: [MoreRowsComponent, NgTemplateOutlet, NotLoadedComponent, TranslatePipe],
})
export class HighlightRowsComponent {
  readonly list = input.required<HighlightList>();
  /** Only the beginning of the list, as the start page shows it. */
  readonly isPreview = input.required<boolean>();
  /** So many rows come at a time. */
  readonly step = input.required<number>();
  readonly threshold = input.required<string>();

  protected readonly row = contentChild.required(TemplateRef);
  protected readonly matches = new HighlightMatches(
    this.list,
    computed(() => (this.isPreview() ? PREVIEW_ROWS : undefined)),
  );
  /** Each sport begins with one step. */
  protected readonly loadStep = linkedSignal({
    source: () => this.list().getSelectedSport(),
    computation: () => this.step(),
  });
  protected readonly shownMatches = computed(() => this.matches.get()?.slice(0, this.loadStep()));
  protected readonly waitingRows = Array(PREVIEW_ROWS);
}
