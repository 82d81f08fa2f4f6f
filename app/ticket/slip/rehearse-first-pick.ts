import { createComponent, type EnvironmentInjector, type Type } from '@angular/core';
import { SystemButtonsComponent } from './content-ticket/system-buttons.component';
import { MainButtonComponent } from './main-button/main-button.component';
import { TicketMatchComponent } from './ticket-match/ticket-match.component';
import { TicketOddComponent } from './ticket-odd/ticket-odd.component';
import { TicketStakeComponent } from './ticket-stake/ticket-stake.component';
import { TicketSumComponent } from './ticket-sum/ticket-sum.component';
import { TransitionGroupComponent } from './transition-group/transition-group.component';

/** Components that the slip needs only with its first pick. */
const parts: Type<unknown>[] = [
  MainButtonComponent,
  SystemButtonsComponent,
  TicketMatchComponent,
  TicketOddComponent,
  TicketStakeComponent,
  TicketSumComponent,
  TransitionGroupComponent,
];

/**
 * The first use of a component adds its styles, and the browser then checks the whole page. This does it
 * while the player still reads, and not after his first tap. The styles stay, because `AppModule` turns
 * `REMOVE_STYLES_ON_COMPONENT_DESTROY` off.
 */
export function rehearseFirstPick(environmentInjector: EnvironmentInjector): void {
  for (const part of parts) createComponent(part, { environmentInjector }).destroy();
}
