import DOMPurify, { Config } from 'dompurify';

const rules: Config = {
  // Collapsers and timed blocks of content pages live from the attributes that are kept anyway.
  ADD_ATTR: ['target'],
  // The content policy refuses style sheets inside the page; style attributes stay.
  FORBID_TAGS: ['style'],
};

DOMPurify.addHook('afterSanitizeAttributes', (element) => {
  if (element.hasAttribute('target')) element.setAttribute('rel', 'noopener');
});

/**
 * The one way for foreign markup onto the page: `place.replaceChildren(cleanMarkup(markup))`. Nothing
 * that could run is left in it. The place needs `contain: content`, or a part with a fixed position
 * covers the page.
 */
export function cleanMarkup(markup: string): DocumentFragment {
  const clean = DOMPurify.sanitize(markup, { ...rules, RETURN_DOM_FRAGMENT: true });
  return clean ?? new DocumentFragment();
}

interface MarkupRules {
  createHTML(markup: string): string;
}

const { trustedTypes } = globalThis as {
  trustedTypes?: { createPolicy(name: string, rules: MarkupRules): unknown };
};
/** Markup that somebody writes to the page directly, as the kit's icons do, passes the same cleaning. */
trustedTypes?.createPolicy('default', {
  createHTML: (markup) => DOMPurify.sanitize(markup, rules),
});
