import { Component } from '@angular/core';

/**
 * Elements by whose names the style sheets of operators find a place on the page. They draw nothing, and have no box of
 * their own.
 */
@Component({
  selector: `
    tq-highlights-bet-pick-group-list,
    tq-top-offer-page,
    tq-bonus-tip-offer,
    tq-last-minute-page,
    tq-league-offer,
    tq-top-offer-container,
    tq-live-offer-container,
    tq-live-sport-favorites,
    tq-live-highlighted-matches,
    tq-live-offer-sport,
    tq-live-container-short-view,
    tq-live-betgroup-filter,
    tq-live-match-special-header,
    tq-live-bets-special,
    tq-live-results-special-sets,
    tq-live-results-special-halves,
    tq-live-results-special-periods,
    tq-live-results-special-maps,
    tq-live-results-special-default,
    tq-live-results-top-sets,
    tq-live-results-top-default,
    tq-lobby-main,
    tq-oddin-breadcrumbs,
    tq-landing-home-breadcrumbs
  `,
  template: '<ng-content />',
  styles: ':host { display: contents }',
})
export class NamedPlaceComponent {}
