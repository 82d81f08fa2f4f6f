import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Configuration } from '../../app/platform/base/configuration/global-config.ts';
import {
  numberOf,
  textOf,
  type QuantityName,
} from '../../app/platform/base/configuration/settings.ts';
import type { ContentPage } from '../../app/platform/content/content-page.ts';
import type { Operator } from '../operator.ts';
import { Content } from '../server/api.ts';
import { number, optional, text } from '../server/fields.ts';
import { drawing } from '../start-up/pictures.ts';

/**
 * The markup of all pages, by "language/name". Each file in `pages` is one page. Names with "cb-" belong to
 * a text on a page of the client; the rest of the name is the address of that page.
 */
function writtenPages(): Map<string, string> {
  const folder = join(import.meta.dirname, 'pages');
  const files = readdirSync(folder, { recursive: true, encoding: 'utf8' });
  return new Map(
    files
      .filter((file) => file.endsWith('.html'))
      .map((file) => [
        file.replace('.html', '').replaceAll('\\', '/'),
        readFileSync(join(folder, file), 'utf8'),
      ]),
  );
}

/** A limit stands in a page as the name of its parameter, so that the page never tells another one. */
const withLimits = (markup: string, configuration: Configuration): string =>
  markup.replace(/OVIX_\w+_AMOUNT/g, (name) =>
    String(numberOf(name as QuantityName, configuration)?.toLocaleString('sr-Latn')),
  );

/** The operator's content site. It has an address of its own and answers pages of other origins. */
export function contentDomain({ api, configuration, faults, outside }: Operator): void {
  const pages = writtenPages();
  const keyIn = (body: unknown) => `${text(body, 'language')}/${text(body, 'slug')}`;

  outside.open('scripts', '/content/pages');
  outside.get('/content/pages', ({ query, headers }): ContentPage[] => {
    const slug = query.get('slug') ?? '';
    const markup = pages.get(`${query.get('lang')}/${slug}`);
    if (!markup) return [];
    // The pages contain pictures and videos of the same site, whose host name depends on the visitor.
    const ours = markup
      .replaceAll('SITE', `http://${headers.host}/content`)
      .replaceAll('COMPANY', textOf('company', configuration));
    return [{ slug, content: { rendered: withLimits(ours, configuration) } }];
  });
  outside.get('/content/pictures/:file', ({ params }) => drawing(params['file']));
  const lesson = readFileSync(join(import.meta.dirname, 'lesson.html'), 'utf8');
  outside.open('frames', '/content/lessons/:name');
  outside.get('/content/lessons/:name', () => new Content('text/html; charset=utf-8', lesson));

  api.control(
    'content',
    'set-page',
    (body) => void pages.set(keyIn(body), text(body, 'markup', 20_000)),
  );
  api.control('content', 'remove-page', (body) => void pages.delete(keyIn(body)));
  const plan = (body: unknown, fault: { delay: number; status?: number }) =>
    faults.plan({
      path: '/content/pages',
      slug: text(body, 'slug'),
      times: optional(number, body, 'times') ?? 1,
      ...fault,
    });
  api.control('content', 'fail-next', (body) =>
    plan(body, { delay: 0, status: optional(number, body, 'status') ?? 500 }),
  );
  api.control('content', 'delay-next', (body) =>
    plan(body, { delay: number(body, 'milliseconds') }),
  );
}
