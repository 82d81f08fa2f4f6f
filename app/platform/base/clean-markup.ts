import DOMPurify, { Config } from 'dompurify';

const rules: Config = {
  // Attributes for collapsible and timed blocks of content pages are kept without being listed here.
  ADD_ATTR: ['target'],
  // The content policy forbids style sheets inside the page, but allows style attributes.
  FORBID_TAGS: ['style'],
};

DOMPurify.addHook('afterSanitizeAttributes', (element) => {
  if (element.hasAttribute('target')) element.setAttribute('rel', 'noopener');
});

/**
 * The only way to put foreign markup on the page: `place.replaceChildren(cleanMarkup(markup))`. It
 * removes everything that could run. The place needs `contain: content`; without it, an element with a
 * fixed position could cover the page.
 */
export function cleanMarkup(markup: string): DocumentFragment {
  const clean = DOMPurify.sanitize(markup, { ...rules, RETURN_DOM_FRAGMENT: true });
  return clean ?? new DocumentFragment();
}

/** Like `cleanMarkup`, but returns a text. */
export const cleanMarkupText = (markup: string): string => DOMPurify.sanitize(markup, rules);
