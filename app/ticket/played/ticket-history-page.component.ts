import { Component, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@ngx-translate/core';
import { NestedIonContentScrollDirective } from '../../platform/start-up/nested-ion-content-scroll.directive';
import { ScrollbarDesignDirective } from '../../platform/start-up/scrollbar-design.directive';
import { ViewTypeService } from '../../platform/base/view-type.service';
import { PageHeaderComponent } from '../../shared/page-base/page-header.component';
import {
  LoadTickets,
  UserPlayedTicketsComponent,
} from './played-tickets/user-played-tickets.component';

/** All tickets of the player, by period and state. */
@Component({
  selector: 'tq-ticket-history-page',
  templateUrl: './ticket-history-page.component.html',
  styleUrl: './ticket-history-page.component.css',
  imports: [
    IonContent,
    NestedIonContentScrollDirective,
    PageHeaderComponent,
    ScrollbarDesignDirective,
    TranslatePipe,
    UserPlayedTicketsComponent,
  ],
})
export class TicketHistoryPageComponent {
  protected readonly viewTypeService = inject(ViewTypeService);
  protected readonly loadTickets = signal<LoadTickets | null>(null);

  /** The page stays alive in the stack. When the player comes back, the list is loaded again. */
  ionViewWillEnter(): void {
    this.loadTickets.set({ load: true });
  }

  ionViewWillLeave(): void {
    this.loadTickets.set(null);
  }
}
