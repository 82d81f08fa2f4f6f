/** What layouts, toolbars and pages read of the path they show. */
export interface PageData {
  /** Tells pages apart that share a component, and the header which of them is open. */
  origin: string;
  /** Names the page for analytics. */
  title: string;
  /** Marks the pages of the live offer. */
  template: 'LIVE_OFFER';
  /** For analytics: field of the page's name → path parameter that fills it. */
  analyticsPageNameData: Record<string, string>;
  implementationName: 'classic' | 'live' | 'virtual' | 'unified';
  /** When a visit begins on this page, its odds are loaded before everything else. */
  showsOdds: boolean;
  /** The same for the banner that the page opens with. */
  opensWithBanner: boolean;
  /** The same page serves all addresses of its kind. It stays open when the address changes. */
  sharesPage: boolean;
  /** Whether the bank history begins with the tickets. */
  showTickets: boolean;
  bankOption: 'card-payment';
  success: boolean;
}
