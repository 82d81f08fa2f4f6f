/** What search engines and the browser's tab show of a page. */
export interface PageTags {
  title: string;
  description: string;
}
