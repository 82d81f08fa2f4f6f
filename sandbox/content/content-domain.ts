import type { ContentPage } from '../../app/platform/content/content-page.ts';
import { text } from '../server/fields.ts';
import type { Operator } from '../operator.ts';

/**
 * Markup, by language and name. Names with "cb-" belong to a text on a page of the client; the rest of
 * the name is the address of that page.
 */
const initialPages = {
  'sr/cb-pocetna':
    '<h2>Jedan nalog za sport i kazino</h2><p>Kvote za 24 sporta pre meča i tokom njega, slotovi sa tri džekpota i stolovi sa pravim krupijeima. Uplatite od 100 RSD, karticom ili na bilo kom našem uplatnom mestu.</p>',
  'en/cb-home':
    '<h2>One account for sport and casino</h2><p>Odds on 24 sports before and during the match, slots with three jackpots and tables with real dealers. Pay in from 100 RSD, by card or in any of our betting shops.</p>',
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
