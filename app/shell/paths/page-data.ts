/** What layouts, toolbars and pages read of the path they show. */
export interface PageData {
  origin: string;
  title: string;
  template: 'LIVE_OFFER';
  /** Field of the analytics page name → path parameter that fills it. */
  analyticsPageNameData: Record<string, string>;
  implementationName: 'classic' | 'live' | 'virtual' | 'unified';
  /** When a visit begins on this page, its odds are loaded before everything else. */
  showsOdds: boolean;
  /** The same page serves all addresses of its kind. It stays open when the address changes. */
  sharesPage: boolean;
  showTickets: boolean;
  bankOption: 'card-payment';
  success: boolean;
}
