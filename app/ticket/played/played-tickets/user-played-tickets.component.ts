import { HttpParams } from '@angular/common/http';
import {
  Component,
  effect,
  inject,
  input,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe } from '@ngx-translate/core';
import { catchError, merge, of, startWith, Subject, switchMap, tap } from 'rxjs';
import { LoginService } from '../../../platform/account/login.service';
import { isOn } from '../../../platform/base/configuration/settings';
import { AuthStateService } from '../../../platform/base/session/auth-state.service';
import { TimerService } from '../../../platform/offer/timer.service';
import type { PlayedTicketsPage } from '../../../platform/ticket/played-ticket';
import {
  TicketHistoryParams,
  UserPlayedTicketsService,
} from '../../../platform/ticket/user-played-tickets.service';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import { whileShown } from '../../../shared/page-base/while-shown';
import { AppNavigationRoutes } from '../../../shared/routes/app-navigation-routes';
import { TicketHandlerService } from '../../handler/ticket-handler.service';
import { PlayedTicketsAccordionListComponent } from './played-tickets-accordion-list.component';
import { historyQuery, pageQuery, PlayedTicketsFilterChange, TimeFilter } from './ticket-filters';
import { UserPlayedTicketFilterComponent } from './user-played-ticket-filter.component';

export interface LoadTickets {
  load: boolean;
  timeFilter?: TimeFilter;
}

type Query = TicketHistoryParams | HttpParams;
type Reply = PlayedTicketsPage | null | 'failed';

/** In the small list, where the player cannot choose a period, only the newest tickets are shown. */
const shortListLength = 10;

/** The player's tickets, newest first, page by page. */
@Component({
  selector: 'tq-user-played-tickets',
  templateUrl: './user-played-tickets.component.html',
  styleUrl: './user-played-tickets.component.css',
  imports: [
    NotLoadedComponent,
    PlayedTicketsAccordionListComponent,
    TranslatePipe,
    UserPlayedTicketFilterComponent,
  ],
})
export class UserPlayedTicketsComponent {
  private readonly userPlayedTicketsService = inject(UserPlayedTicketsService);
  private readonly loginService = inject(LoginService);
  private readonly authStateService = inject(AuthStateService);
  private readonly navController = inject(NavController);
  private readonly useTicketHistory = isOn('useTicketHistory');

  /** A new object with `load` loads the list again from its first page. */
  readonly loadTickets = input<LoadTickets | null>(null);
  readonly showTimeFilter = input(true);
  /** The player has copied a ticket to the slip. */
  readonly copyTicketTrigger = output<true>();

  private readonly filter = viewChild.required(UserPlayedTicketFilterComponent);
  protected readonly page = signal<PlayedTicketsPage | undefined>(undefined);
  protected readonly loading = signal(true);
  protected readonly hasFailed = signal(false);
  protected readonly placeholders = [1, 2, 3, 4];

  private readonly queries = new Subject<Query>();
  private lastQuery: Query | undefined;

  constructor() {
    inject(TicketHandlerService).expectEvents();
    // The list can stay on the screen when the session ends, but the player's tickets must not.
    const players = this.authStateService.changes.pipe(tap(() => this.page.set(undefined)));
    // From midnight on, "today" means other tickets. They may also have changed while another page was open.
    const reloads = whileShown(
      merge(
        this.userPlayedTicketsService.getReloadPlayedTicketsObservable(),
        inject(TimerService).whenDayBegins(),
      ).pipe(startWith(undefined)),
    );
    merge(this.queries, players, reloads)
      .pipe(
        tap(() => this.loading.set(this.lastQuery !== undefined || this.loading())),
        switchMap(() => this.request()),
        takeUntilDestroyed(),
      )
      .subscribe((reply) => this.handleTicketsUpdate(reply));
    this.followHost();
  }

  protected ticketsFilterChanged(filter: PlayedTicketsFilterChange): void {
    const change = this.showTimeFilter() ? filter : { ...filter, timeFilter: null };
    const { startIdNext = null, startIdPrevious = null } = this.page() ?? {};
    this.updatePlayedTickets(
      this.useTicketHistory
        ? historyQuery(change, { next: startIdNext, previous: startIdPrevious })
        : pageQuery(change),
    );
  }

  protected retry(): void {
    if (this.lastQuery) this.updatePlayedTickets(this.lastQuery);
  }

  protected openHistory(): void {
    void this.navController.navigateForward(AppNavigationRoutes.TICKET_HISTORY);
  }

  private updatePlayedTickets(query: Query): void {
    this.lastQuery = query;
    this.queries.next(query);
  }

  /** Asks for the newest query. `switchMap` drops the answers to older ones. */
  private request() {
    if (!this.lastQuery || !this.authStateService.isAuthenticated()) return of<Reply>();
    return this.userPlayedTicketsService
      .getPlayedTickets(this.lastQuery)
      .pipe(catchError(() => of<Reply>('failed')));
  }

  private handleTicketsUpdate(reply: Reply): void {
    this.loading.set(false);
    this.hasFailed.set(reply === 'failed');
    if (reply === 'failed') return;
    if (!reply) return void this.loginService.logout();
    const tickets = reply.tickets ?? [];
    const shown = this.showTimeFilter() ? tickets : tickets.slice(0, shortListLength);
    this.page.set({ ...reply, tickets: shown });
  }

  /**
   * The small list loads itself when it appears, even if the component around it
   * has not asked for it yet.
   */
  private followHost(): void {
    let isNew = true;
    effect(() => {
      const request = this.loadTickets();
      untracked(() => {
        const filter = this.filter();
        if (isNew && !this.showTimeFilter()) filter.updateFilter('ALL', null);
        else if (request?.load) {
          filter.updateFilter(filter.typeFilter(), request.timeFilter ?? filter.timeFilter());
        }
      });
      isNew = false;
    });
  }
}
