import { Location } from '@angular/common';
import { Component, inject, OnDestroy, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { Subscription } from 'rxjs';
import { IntegrationFacade } from '../../platform/start-up/integration-facade';
import { AccountPageComponent } from '../../shared/page-base/account-page.component';
import { AppNavigationRoutes } from '../../shared/routes/app-navigation-routes';
import {
  LoadTickets,
  UserPlayedTicketsComponent,
} from '../../ticket/played/played-tickets/user-played-tickets.component';
import { UserTransactionsComponent } from './user-transactions.component';

type Tab = 'tickets' | 'transactions';

/** The player's history: his tickets, and everything that has moved on his accounts. */
@Component({
  selector: 'tq-user-bank-history',
  templateUrl: './user-bank-history.component.html',
  styleUrl: './user-bank-history.component.css',
  imports: [
    AccountPageComponent,
    TranslatePipe,
    UserPlayedTicketsComponent,
    UserTransactionsComponent,
  ],
})
export class UserBankHistoryComponent implements OnDestroy {
  private readonly location = inject(Location);
  private readonly route = inject(ActivatedRoute);

  /** A partner around the client has a history of its own. */
  protected readonly integration = toSignal(inject(IntegrationFacade).integration);
  /** Undefined while the page is covered. */
  protected readonly selectedTab = signal<Tab | undefined>(undefined);
  protected readonly loadTickets = signal<LoadTickets | null>(null);
  protected readonly loadTransactions = signal(false);
  protected readonly tabs = [
    { name: 'tickets', text: 'my.tickets' },
    { name: 'transactions', text: 'profile_menu.transactions' },
  ] as const;

  private routeData = Subscription.EMPTY;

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

  /** The address changes without a new page, so that a reload shows the same tab. */
  protected selectTab(tab: Tab): void {
    if (tab === this.selectedTab()) return;
    this.selectedTab.set(tab);
    const { TICKET_HISTORY, TRANSACTIONS_HISTORY } = AppNavigationRoutes;
    const path = tab === 'tickets' ? TICKET_HISTORY : TRANSACTIONS_HISTORY;
    this.location.replaceState(path, '', this.location.getState());
  }
}
