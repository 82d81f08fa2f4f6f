import { Content } from './api.ts';

const escapes: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' };

/** Escapes a text for markup and for quoted attributes. */
export const escape = (text: string): string => text.replace(/[&<>"]/g, (sign) => escapes[sign]);

/** A plain page in place of an outside one. `body` is markup. */
export function standInPage(title: string, body: string): Content {
  return new Content(
    'text/html; charset=utf-8',
    `<!doctype html>
<html lang="en">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<link rel="icon" href="data:,">
<title>${escape(title)}</title>
<style>
  body { max-width: 40rem; margin: 2rem auto; padding: 0 1rem; font: 1rem/1.5 system-ui; }
  article { margin: 1rem 0; padding: 0 1rem; border: 1px solid #8d96a6; border-radius: 8px; }
  input, button { font: inherit; padding: 0.5rem; }
</style>
<h1>${escape(title)}</h1>
${body}
</html>`,
  );
}
