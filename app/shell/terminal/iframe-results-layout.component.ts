import { Component, ViewEncapsulation } from '@angular/core';
import { ResultsColumnsComponent } from '../layouts/results-columns.component';
import { ResultsLayoutComponent } from '../layouts/results-layout.component';

/** The frame of the results on a betting-shop terminal. It looks the same in every window. */
@Component({
  selector: 'tq-iframe-results-layout',
  template: '<tq-results-columns />',
  styleUrl: './terminal-frame.css',
  encapsulation: ViewEncapsulation.None,
  imports: [ResultsColumnsComponent],
})
export class IframeResultsLayoutComponent extends ResultsLayoutComponent {}
