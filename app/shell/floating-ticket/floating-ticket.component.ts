import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe } from '@ngx-translate/core';
import { filter, map, startWith } from 'rxjs';
import { formatNumber } from '../../platform/base/figures/number-format';
import { canWin } from '../../platform/ticket/slip-checks';
import { TicketService } from '../../platform/ticket/ticket.service';
import { WayBackService } from '../../shared/links/way-back.service';
import { AppNavigationRoutes } from '../../shared/routes/app-navigation-routes';
import { SkipFromOddDirective } from '../layouts/skip-from-odd.directive';
import { DraggingDirective } from './dragging.directive';

/** On the phone: the button that leads to the open ticket, and from the ticket back. */
@Component({
  selector: 'tq-floating-ticket',
  templateUrl: './floating-ticket.component.html',
  styleUrls: ['./floating-ticket.component.css', '../layouts/skip.css'],
  imports: [DraggingDirective, NgTemplateOutlet, SkipFromOddDirective, TranslatePipe],
})
export class FloatingTicketComponent {
  private readonly router = inject(Router);
  private readonly navController = inject(NavController);
  private readonly wayBackService = inject(WayBackService);
  private readonly slip = inject(TicketService).getTicket();

  protected readonly matchCount = computed(() => this.slip.getMatchesAsArray().length);
  protected readonly odd = computed(() => (canWin(this.slip) ? oddText(this.slip.maxOdd) : '-'));

  /**
   * On the ticket page the button stands in the bar with the back button: floating, it
   * would cover the amounts.
   */
  protected readonly isTicketPage = toSignal(
    this.router.events.pipe(
      filter((event) => event instanceof NavigationEnd),
      startWith(undefined),
      map(() => this.router.url.startsWith(`/${AppNavigationRoutes.TICKET}`)),
    ),
  );

  protected onFloatingTicketTap(): void {
    if (this.isTicketPage()) this.wayBackService.goBack(AppNavigationRoutes.OFFER);
    else void this.navController.navigateForward(AppNavigationRoutes.TICKET);
  }
}

/** The odd, shortened to the room that the button has. */
function oddText(odd: number): string {
  if (odd <= 1) return '-';
  if (odd >= 1000) return '1000+';
  return formatNumber(odd, odd < 100 ? 2 : 0, '', '.');
}
