import { Location } from '@angular/common';
import { Component, inject, OnDestroy, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, NavigationEnd, Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { filter, Subscription } from 'rxjs';
import { IntegrationFacade } from '../../platform/start-up/integration-facade';
import { MetaService } from '../../platform/start-up/meta.service';
import { AccountPageComponent } from '../../shared/page-base/account-page.component';
import { PerSessionDirective } from '../../shared/page-base/per-session.directive';
import { playerText } from '../../shared/player-text';
import { AppNavigationRoutes } from '../../shared/routes/app-navigation-routes';
import {
  LoadTickets,
  UserPlayedTicketsComponent,
} from '../../ticket/played/played-tickets/user-played-tickets.component';
import { UserTransactionsComponent } from './user-transactions.component';

type Tab = 'tickets' | 'transactions';

const routes = { tickets: 'TICKET_HISTORY', transactions: 'TRANSACTIONS_HISTORY' } as const;
const addressOf = (tab: Tab): string => AppNavigationRoutes[routes[tab]];

/** The player's history: his tickets, and everything that has moved on his accounts. */
@Component({
  selector: 'tq-user-bank-history',
  templateUrl: './user-bank-history.component.html',
  styleUrl: './user-bank-history.component.css',
  imports: [
    AccountPageComponent,
    PerSessionDirective,
    TranslatePipe,
    UserPlayedTicketsComponent,
    UserTransactionsComponent,
  ],
})
export class UserBankHistoryComponent implements OnDestroy {
  private readonly location = inject(Location);
  private readonly route = inject(ActivatedRoute);
  private readonly metaService = inject(MetaService);
  private readonly text = playerText();

  /** A partner around the client has a history of its own. */
  protected readonly integration = toSignal(inject(IntegrationFacade).integration);
  /** Undefined while the page is covered. */
  protected readonly selectedTab = signal<Tab | undefined>(undefined);
  protected readonly loadTickets = signal<LoadTickets | null>(null);
  protected readonly loadTransactions = signal(false);
  protected readonly tabs: { name: Tab; text: string }[] = [
    { name: 'tickets', text: 'my.tickets' },
    { name: 'transactions', text: 'profile_menu.transactions' },
  ];

  private routeData = Subscription.EMPTY;

  constructor() {
    inject(Router)
      .events.pipe(
        filter((event) => event instanceof NavigationEnd),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.followMenu());
  }

  /**
   * The page stays alive in the stack. When the player comes back, his tickets are loaded again. The address
   * that he opened decides about the tab.
   */
  ionViewWillEnter(): void {
    this.routeData = this.route.data.subscribe(({ showTickets }) => {
      this.loadTickets.set({ load: true });
      this.loadTransactions.set(true);
      this.selectTab(showTickets ? 'tickets' : 'transactions');
    });
  }

  ionViewWillLeave(): void {
    this.routeData.unsubscribe();
    this.loadTickets.set(null);
    this.loadTransactions.set(false);
    this.selectedTab.set(undefined);
  }

  ngOnDestroy(): void {
    this.routeData.unsubscribe();
  }

  /**
   * The address changes without a new page, so that a reload shows the same tab. Titles are kept by address, so the
   * new one needs it too.
   */
  protected selectTab(tab: Tab): void {
    if (tab === this.selectedTab()) return;
    this.selectedTab.set(tab);
    this.location.replaceState(addressOf(tab), '', this.location.getState());
    this.metaService.nameChoice([this.title()]);
  }

  protected title(): string {
    return `${this.text('my.tickets')} / ${this.text('profile_menu.transactions')}`;
  }

  /**
   * The menu leads to the address with which this page was opened. For the router that is no other page, even
   * when the other tab is open by now.
   */
  private followMenu(): void {
    const tab = this.tabs.find(({ name }) =>
      this.location.isCurrentPathEqualTo(`/${addressOf(name)}`),
    );
    if (tab && this.selectedTab()) this.selectTab(tab.name);
  }
}
