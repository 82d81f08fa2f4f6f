import DOMPurify, { Config } from 'dompurify';
import { frameRights } from './frame-rights';
import { pageAddress } from './outside-address';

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
 * fixed position could cover the page. Frames stay when their page is on one of the given hosts.
 */
export function cleanMarkup(markup: string, frameHosts?: ReadonlySet<string>): DocumentFragment {
  const sanitized = DOMPurify.sanitize(markup, {
    ...rules,
    ADD_TAGS: frameHosts && ['iframe'],
    RETURN_DOM_FRAGMENT: true,
  });
  const clean = sanitized ?? new DocumentFragment();
  for (const frame of clean.querySelectorAll('iframe')) {
    const page = pageAddress(frame.getAttribute('src') ?? '');
    if (!page || !frameHosts?.has(page.origin)) frame.remove();
    else {
      frame.sandbox.add(...frameRights, 'allow-same-origin');
      frame.allowFullscreen = true;
    }
  }
  return clean;
}

/** Like `cleanMarkup`, but returns a text. */
export const cleanMarkupText = (markup: string): string => DOMPurify.sanitize(markup, rules);
