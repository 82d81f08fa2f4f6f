/*
 * Sets up the surroundings in which tests run the offer's services, and builds the records they
 * work on. playOffer configures TestBed and returns the handles a test needs: recorded requests,
 * the view type, the width and the router's address. It has to run before the first inject,
 * because TestBed cannot be configured once it has created a service. OfferRequests holds each
 * request open until the test answers it or lets it fail, and category and match fill in the
 * fields a test does not care about.
 */
import { Location } from '@angular/common';
import { EnvironmentProviders, Provider, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { provideTranslateService } from '@ngx-translate/core';
import { defer, of, Subject } from 'rxjs';
import type { ViewType } from '../../platform/base/configuration/global-config';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { StateValue } from '../../platform/base/state/state-value';
import { CategoriesService } from '../../platform/offer/categories.service';
import { FavoriteService } from '../../platform/offer/favorite.service';
import type { OfferCategory, PrematchMatch } from '../../platform/offer/offer-records';
import { PrematchService } from '../../platform/offer/prematch.service';
import { SearchService } from '../../platform/offer/search.service';
import { TranslationsService } from '../../platform/start-up/translations.service';

/**
 * Records requests to the operator in the order in which they were sent. The test
 * answers them in any order.
 */
export class OfferRequests {
  /**
   * Answered requests stay in the list, so the place of a request never changes.
   */
  readonly sent: { name: string; args: unknown[]; answers: Subject<unknown> }[] = [];

  /**
   * Every property read gives a function that records a request under that name, so the methods of
   * the real services need not be listed here.
   */
  readonly service = new Proxy(
    {},
    {
      get:
        (_, name: string) =>
        (...args: unknown[]) =>
          defer(() => {
            // Runs on subscription, not when the method is called. A call nobody subscribes to
            // leaves no entry, and a second subscription counts as a second request.
            const answers = new Subject<unknown>();
            this.sent.push({ name, args, answers });
            return answers;
          }),
    },
  );

  /** Answers the request at this place. Without a place it answers the last one. */
  answer(value: unknown, place = -1): void {
    // A place at which nothing was sent makes this line throw, which fails the test.
    const { answers } = this.sent.at(place)!;
    answers.next(value);
    // A request over HTTP ends after its answer, and code that waits for that end must be able to
    // go on.
    answers.complete();
  }

  answerMatches(esMatches: PrematchMatch[], place?: number): void {
    this.answer({ esMatches }, place);
  }

  fail(place = -1): void {
    this.sent.at(place)!.answers.error(new Error('offline'));
  }
}

/** The state services of the offer. The test plays the operator, the device and the address. */
export function playOffer(viewType: ViewType = 'DESKTOP', providers: Provider[] = []) {
  // Matches and categories are recorded apart, so the places in one list do not depend on requests
  // in the other.
  const matches = new OfferRequests();
  const categories = new OfferRequests();
  // Publishing another value here changes the view type during a test, for the observable and the
  // direct readers alike.
  const device = new StateValue<ViewType>(viewType);
  const isWide = signal(false);
  // The test's own providers stand last, because Angular takes the last one for a token. The
  // catch-all route accepts every address without needing a component.
  const all: (Provider | EnvironmentProviders)[] = [
    provideTranslateService(),
    provideRouter([
      { path: 'old-link', redirectTo: 'locale/offer/s/s' },
      { path: '**', children: [] },
    ]),
    { provide: SearchService, useValue: {} },
    { provide: PrematchService, useValue: matches.service },
    { provide: CategoriesService, useValue: categories.service },
    {
      provide: ViewTypeService,
      useValue: {
        getViewTypeAsObservable: () => device.changes,
        getViewTypeValue: () => device.get(),
        isViewTypeMobile: () => device.get() === 'MOBILE',
        isViewTypeDesktop: () => device.get() === 'DESKTOP',
        isWide,
      },
    },
    {
      provide: TranslationsService,
      useValue: {
        isSportDataReady: () => of(true),
        getShortName: (id: string) => id,
        getSportName: (id: string) => id,
        // S, T and B get the places 1, 2 and 3. For any other key indexOf gives -1, so the place
        // is 0, which sorts last.
        getSportByKey: (id: string) => ({ sortValue: ['S', 'T', 'B'].indexOf(id) + 1, name: id }),
      },
    },
    {
      provide: FavoriteService,
      useValue: { sportFavoriteSet: new Set(), leagueGroupFavoriteSet: new Set() },
    },
    ...providers,
  ];
  TestBed.configureTestingModule({ providers: all });
  const start = '/locale/offer';
  /** Opens an address as a link does. One such as "s/s/-/1/-/12" belongs to the offer. */
  const open = (address: string) =>
    TestBed.inject(Router).navigateByUrl(address.startsWith('/') ? address : `${start}/${address}`);
  // Gives the address in the short form that open takes. An address outside the offer comes back
  // whole. Navigation is asynchronous, so the promise from open has to be awaited first.
  const address = () => TestBed.inject(Location).path().replace(`${start}/`, '');
  return { matches, categories, device, isWide, open, address };
}

/**
 * The counters are plain defaults. A test that changes one of them must adjust count itself.
 */
export function category(
  type: OfferCategory['type'],
  id: string,
  fields: Partial<OfferCategory> = {},
): OfferCategory {
  return {
    type,
    id,
    name: id,
    url: '',
    imgUrl: '',
    count: 1,
    pmCount: 1,
    liveCount: 0,
    playersCount: 0,
    antepostCount: 0,
    ...fields,
  };
}

/** League 12 belongs to group 1, league 34 to group 3. */
export function match(
  id: number,
  leagueId: number,
  fields: Partial<PrematchMatch> = {},
): PrematchMatch {
  // The id also serves as code and kick-off time, so a higher id begins later. The group follows
  // from the leagueId argument, as 12 / 10 rounds down to 1, and not from a leagueId in fields.
  return {
    id,
    matchCode: id,
    leagueId,
    leagueGroupId: Math.floor(leagueId / 10),
    sport: 'S',
    leagueToken: `${leagueId}`,
    kickOffTime: id,
    tmstmp: 1,
    ...fields,
  } as PrematchMatch;
}
