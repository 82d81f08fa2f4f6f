import { ContentTicketComponent } from './content-ticket/content-ticket.component';
import { NavBottomTicketComponent } from './nav-bottom-ticket/nav-bottom-ticket.component';
import { NavTopTicketComponent } from './nav-top-ticket/nav-top-ticket.component';

/** The open ticket from top to bottom. */
export const TicketSharedModule = [
  NavTopTicketComponent,
  ContentTicketComponent,
  NavBottomTicketComponent,
] as const;
