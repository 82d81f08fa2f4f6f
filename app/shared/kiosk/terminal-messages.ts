// The messages between the client on a betting-shop terminal and the program around it, its host. They go by
// `postMessage`. `npm run contract` copies this file into docs/terminal.md.

/** What the client tells the host. */
export type KioskOutboundMessage = { origin: 'OFFER_IFRAME' } & (
  | {
      /** Once, when the first page stands. Send nothing before it. */
      messageType: 'INITIALIZATION_FINISHED';
    }
  | {
      /** The customer has tapped the search. The host shows letters, and `value` is the text so far. */
      messageType: 'OPEN_OFFER_SEARCH_KEYBOARD';
      value: string;
    }
  | {
      /** The customer has tapped the stake. The host shows numbers, and `value` is the stake so far. */
      messageType: 'OPEN_TICKET_PAYIN_KEYBOARD';
      value: number | null;
    }
  | {
      /**
       * The customer has tapped a running match among the results. The host opens the live offer
       * (TOOLBAR_SLOT_CHANGE), waits for LIVE_OFFER_READY, and sends `specialData` back with OPEN_LIVE_SPECIAL.
       */
      messageType: 'LIVE_SPECIAL_NAVIGATION';
      value: { type: 'BETTING_LIVE'; specialData: LiveSpecialData };
    }
  | {
      /** The list of running matches stands. Comes each time that it is drawn. */
      messageType: 'LIVE_OFFER_READY';
    }
);

/** What the host tells the client. Anything else, and an incomplete message, counts as nothing. */
export type KioskInboundMessage = { origin: 'KIOSK' } & (
  | {
      /** The version of the host. The client tells it to the back end. */
      type: 'VERSION_INFO';
      value: string;
    }
  | {
      /** A customer has put his card in. `sessionId` is the `token` of his session, `utkn` its `utkn`. */
      type: 'AUTH';
      sessionId: string;
      utkn: string;
      /** Not needed. */
      rtkn?: string;
    }
  | {
      /** After each key: the whole text of the search. */
      type: 'OFFER_SEARCH_QUERY';
      value: string;
    }
  | {
      /** After each key: the whole stake. */
      type: 'TICKET_PAYIN';
      value: string | number | null;
    }
  | {
      /** The customer has tapped a section in the bar of the host. */
      type: 'TOOLBAR_SLOT_CHANGE';
      value: ToolbarSlot;
    }
  | {
      /** The answer to LIVE_SPECIAL_NAVIGATION. */
      type: 'OPEN_LIVE_SPECIAL';
      value: LiveSpecialData;
    }
  | {
      /** The player has got a notification. The client counts the unread ones anew. */
      type: 'AUTH_NOTIFICATION';
      value: unknown;
    }
);

export interface ToolbarSlot {
  /** "BETTING_PREMATCH", "BETTING_LIVE" or "RESULTS". Others open nothing. */
  type: string;
  /** The path of the section in the full client, such as "sr/ponuda". All but that of the offer reset the offer. */
  url?: string;
}

/** The words in the path of a running match. */
export type LiveSpecialData = Record<
  'sport' | 'sportId' | 'specialWord' | 'matchHomeAway' | 'matchCode',
  string
>;
