export interface LoadingEvent {
  /** True opens an indicator with the message, false closes it. */
  status: boolean;
  message: string;
}

export interface MenuEvent {
  type: 'close' | 'toggle';
  menuId: string;
}

export interface NavigateEvent {
  type: 'forward' | 'bank-payin';
  route?: string;
}

/**
 * A submitted ticket that the operator has changed. With `denied` he has refused the order, and offers
 * the changed ticket instead.
 */
export interface ChangedTicketEvent {
  ticketUuid: string;
  denied: boolean;
  isBetBuilder: boolean;
}

/** An express ticket that will be paid by its code. All texts are already translated. */
export interface ExpressTicketEvent {
  title: string;
  confirmMessageTranslation: string;
  confirmCodeTranslation: string;
  ticketCode: string;
}
