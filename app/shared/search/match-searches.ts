import { InjectionToken } from '@angular/core';
import { Observable } from 'rxjs';

/** What the player searches in. */
export type SearchArea = 'offer' | 'prematch' | 'results';

/** Shorter texts would find too much. */
export const isLongEnough = (text: string): boolean => text.length > 2;

export interface MatchSearches {
  /** Requests to open or close all search boxes. A new subscriber gets the latest one first. */
  toggleRequests: Observable<boolean>;
  /** Shows the matches found, or ends the search when the text is too short for one. */
  search(service: SearchArea, text: string): void;
}

/**
 * The search box cannot import the areas that it searches, because they stand above `shared`. So
 * the shell provides them.
 */
export const MatchSearchesToken = new InjectionToken<MatchSearches>('searches for matches');
