import { InjectionToken } from '@angular/core';
import { Observable } from 'rxjs';

/** What the player searches in. */
export type SearchService = 'offer' | 'prematch' | 'results';

export interface MatchSearches {
  /** Requests to open or close every search box; the latest one first. */
  toggleRequests: Observable<boolean>;
  /** Shows the matches found, or ends the search when the text is too short for one. */
  search(service: SearchService, text: string): void;
}

/** The searches belong to areas above the box that feeds them; the shell provides them. */
export const MatchSearchesToken = new InjectionToken<MatchSearches>('searches for matches');
