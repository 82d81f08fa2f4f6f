import type { ContentPage } from '../../app/platform/content/content-page.ts';
import { text } from '../server/fields.ts';
import type { Operator } from '../operator.ts';

/**
 * Markup, by language and name. Names with "cb-" belong to a text on a page of the client; the rest of
 * the name is the address of that page.
 */
const initialPages = {
  'sr/cb-ponuda':
    '<p>Fudbal, košarka, tenis i još deset sportova: kvote za svaki meč na jednom mestu.</p>',
  'en/cb-offer':
    '<p>Football, basketball, tennis and ten more sports: all odds of every match in one place.</p>',
};

/** The operator's content site. */
export function contentDomain({ api }: Operator): void {
  const pages = new Map(Object.entries(initialPages));
  const keyOf = (language: string, slug: string) => `${language}/${slug}`;
  const keyIn = (body: unknown) => keyOf(text(body, 'language'), text(body, 'slug'));

  api.get('/ovix/content/pages', ({ query }): ContentPage[] => {
    const slug = query.get('slug') ?? '';
    const rendered = pages.get(keyOf(query.get('lang') ?? '', slug));
    return rendered ? [{ slug, content: { rendered } }] : [];
  });
  api.control(
    'content',
    'set-page',
    (body) => void pages.set(keyIn(body), text(body, 'markup', 20_000)),
  );
  api.control('content', 'remove-page', (body) => void pages.delete(keyIn(body)));
}
