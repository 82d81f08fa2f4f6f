import { InjectionToken, Type } from '@angular/core';

type Part = () => Promise<Type<unknown>>;

/** What the services beside this file open in dialogs. Each part loads on first use. */
export interface PlayerDialogs {
  login: Part;
  registration: Part;
  /** The form of the second step of the registration. */
  finishRegistration: Part;
  /** The choice between that form and the outside provider. */
  wayOfRegistration: Part;
  /** The code that leads the player's phone to the outside provider. */
  blinkingRegistration: Part;
  playedTicket: Part;
}

/** The areas have these dialogs, and the shell provides them. */
export const PlayerDialogsToken = new InjectionToken<PlayerDialogs>('dialogs of the player');
