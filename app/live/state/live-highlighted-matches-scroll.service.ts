import { Service } from '@angular/core';
import { Observable } from 'rxjs';
import { StateValue } from '../../platform/base/state/state-value';

/** Lets other screens ask the live overview to scroll its list up, or to open or close its search box. */
@Service()
export class LiveHighlightedMatchesScrollService {
  private readonly scrollToTop = new StateValue(false);
  private readonly toggleSearchMode = new StateValue(false);

  getScrollToTopLiveHighlightedMatchesAsObs(): Observable<boolean> {
    return this.scrollToTop.changes;
  }

  updateScrollToTopLiveHighlightedMatches(wanted: boolean): void {
    this.scrollToTop.publish(wanted);
  }

  getToggleSearchModeAsObs(): Observable<boolean> {
    return this.toggleSearchMode.changes;
  }

  updateToggleSearchMode(open: boolean): void {
    this.toggleSearchMode.publish(open);
  }
}
