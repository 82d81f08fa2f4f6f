import { inject, Service, signal } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { filter } from 'rxjs';
import { toLocalDay } from '../../platform/base/figures/local-time';
import { TimerService } from '../../platform/offer/timer.service';
import { deepestRoute } from '../../shared/routes/deepest-route';
import { daysAgo, nearestResultDay } from './result-days';

/** What the address of the results page asks for. */
export interface ResultsPlace {
  /** "yyyy-MM-dd" */
  day: string;
  /** Without it, the page shows the first sport of the day. */
  sport?: string;
}

/**
 * The one home of the player's choice of day and sport: the address of the results page, such as
 * `?day=2026-12-27&sport=S`. An address without a day shows today.
 */
@Service()
export class ResultsAddressService {
  private readonly router = inject(Router);
  /** Stays while another page covers the results. */
  private readonly place = signal(this.read(), {
    equal: (one, other) => one.day === other.day && one.sport === other.sport,
  });

  constructor() {
    this.router.events
      .pipe(filter((event) => event instanceof NavigationEnd && this.isOpen()))
      .subscribe(() => this.follow());
    // The first page of a visit is made after its navigation has ended.
    if (this.isOpen() && !this.router.currentNavigation()) this.follow();
    // From midnight on, an address without a day means the next one. The player keeps the day that he sees.
    inject(TimerService)
      .whenDayBegins()
      .pipe(filter(() => this.isOpen()))
      .subscribe(() => void this.open({}));
  }

  /** Whether the player sees the results, and no other page above them. */
  isOpen(): boolean {
    return deepestRoute(this.router).data['origin'] === 'RESULTS';
  }

  getPlace(): ResultsPlace {
    return this.place();
  }

  isToday(): boolean {
    return this.place().day === toLocalDay(daysAgo(0));
  }

  /** Opens another day or sport in place of the former one. Resolves to whether it is open. */
  open(change: Partial<ResultsPlace>): Promise<boolean> {
    const place = toQuery({ ...this.place(), ...change });
    // Names that are there already would keep their order, and one page would have two addresses.
    const others = Object.entries(deepestRoute(this.router).queryParams).filter(
      ([name]) => !(name in place),
    );
    const queryParams = { ...Object.fromEntries(others), ...place };
    return this.router.navigate([], { queryParams, replaceUrl: true });
  }

  /** An address that asks for a day without results gets the day that is shown instead. */
  private follow(): void {
    const place = this.read();
    this.place.set(place);
    const asked = deepestRoute(this.router).queryParamMap;
    const { day, sport } = toQuery(place);
    const isExact = asked.get('day') === day && asked.get('sport') === sport;
    if (!isExact) void this.open({});
  }

  private read(): ResultsPlace {
    const query = deepestRoute(this.router).queryParamMap;
    return {
      day: nearestResultDay(query.get('day')),
      sport: query.get('sport')?.toUpperCase() || undefined,
    };
  }
}

/** The router leaves out what is null. */
function toQuery({ day, sport }: ResultsPlace) {
  return { day: day === toLocalDay(daysAgo(0)) ? null : day, sport: sport ?? null };
}
