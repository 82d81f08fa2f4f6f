import type { PlayerDialogs } from '../shared/player/player-dialogs';

/** The dialogs of account and ticket that every area can open. */
export const playerDialogs: PlayerDialogs = {
  login: () => import('../account/login/login.component').then((file) => file.LoginComponent),
  registration: () =>
    import('../account/registration/user-registration-page.component').then(
      (file) => file.UserRegistrationPageComponent,
    ),
  finishRegistration: () =>
    import('../account/registration/user-finish-registration.component').then(
      (file) => file.UserFinishRegistrationComponent,
    ),
  wayOfRegistration: () =>
    import('../account/registration/blinking/way-of-registration.component').then(
      (file) => file.WayOfRegistrationComponent,
    ),
  blinkingRegistration: () =>
    import('../account/registration/blinking/blinking-registration.component').then(
      (file) => file.BlinkingRegistrationComponent,
    ),
  playedTicket: () =>
    import('../ticket/played/ticket-notification/ticket-notification.component').then(
      (file) => file.TicketNotificationComponent,
    ),
};
