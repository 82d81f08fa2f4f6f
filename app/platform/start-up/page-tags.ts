/** What search engines and the browser's tab show of a page. */
export interface PageTags {
  title: string;
  description: string;
}

/** The operator's words for the description of a page that search engines read, and his logo. */
export interface SchemaResource {
  /** `https://schema.org`. The types are its words, such as "WebPage". */
  context: string;
  page_type: string;
  publisher_type: string;
  breadcrumb_type: string;
  list_item_type: string;
  image_type: string;
  /** The logo. */
  image_url: string;
  image_width: number;
  image_height: number;
}
