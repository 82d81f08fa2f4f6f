/** A page of the operator's content site, as that site answers with it. */
export interface ContentPage {
  slug: string;
  /** The operator's markup: for `cleanMarkup` alone. */
  content?: { rendered: string };
}
