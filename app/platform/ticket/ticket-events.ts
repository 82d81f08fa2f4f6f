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

/** A submitted ticket that the operator has changed, or denied while offering a changed one. */
export interface ChangedTicketEvent {
  ticketUuid: string;
  denied: boolean;
  isBetBuilder: boolean;
}

/** An express ticket to be paid by its code; all texts are translated. */
export interface ExpressTicketEvent {
  title: string;
  confirmMessageTranslation: string;
  confirmCodeTranslation: string;
  ticketCode: string;
}
