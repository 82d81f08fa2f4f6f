/** A page of the operator's content site, as that site answers with it. */
export interface ContentPage {
  slug: string;
  /** The operator's markup. Pass it through `cleanMarkup` before it reaches the page. */
  content?: { rendered: string };
}
