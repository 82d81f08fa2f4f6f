import { GlobalConfig } from '../../platform/base/configuration/global-config';
import { cleanMarkup } from '../../platform/base/outside/clean-markup';
import { openableAddress } from '../../platform/base/outside/outside-address';
import { partnerHosts, providerHosts } from '../../platform/base/outside/outside-providers';
import { operatorNow } from '../../platform/base/requests/operator-time';

/** Attributes from which the browser loads files, except those of links and frames. */
const fileAttributes = ['src', 'srcset', 'poster', 'background', 'href', 'xlink:href'];

/** A whole tag, also when its attributes contain the sign ">". */
const tags = /<[a-z](?:"[^"]*"|'[^']*'|[^"'>])*>/gi;
const scriptAttributes = /(?<=[\s"'/])on(?=[a-z]+\s*=)/gi;

/** The markup of a content page as the client shows it: nothing in it runs, and nothing is too wide. */
export function preparePage(markup: string): DocumentFragment {
  // Cleaning removes scripts in attributes and style sheets. But the browser reports them to the content policy
  // as soon as it reads them, so it must not meet them.
  const quiet = markup
    .replace(/<style\b.*?<\/style\s*>/gis, '')
    .replace(tags, (tag) => tag.replace(scriptAttributes, 'data-on'));
  const page = cleanMarkup(quiet, partnerHosts(GlobalConfig));
  dropForeignFiles(page);
  turnButtonsIntoLinks(page);
  hideUntilTheirTime(page);
  for (const table of page.querySelectorAll('table')) {
    const place = document.createElement('div');
    place.className = 'content-text--table scroll-x';
    // By keyboard, a wide table can be scrolled only when its place takes the focus.
    place.tabIndex = 0;
    table.replaceWith(place);
    place.append(table);
  }
  return page;
}

/** The content policy would refuse files of other hosts, and report each of them as an attack. */
function dropForeignFiles(page: DocumentFragment): void {
  const hosts = new Set([
    location.origin,
    ...providerHosts('pictures', GlobalConfig),
    ...providerHosts('media', GlobalConfig),
  ]);
  const isForeign = (address: string) => {
    const url = URL.canParse(address, location.origin) && new URL(address, location.origin);
    return !url || (url.protocol !== 'data:' && !hosts.has(url.origin));
  };
  for (const element of page.querySelectorAll<HTMLElement>('*:not(a, area, iframe)')) {
    for (const name of fileAttributes) {
      const addresses = element.getAttribute(name)?.split(name === 'srcset' ? /\s*,\s*/ : /$/);
      if (addresses?.some((address) => isForeign(address.trim().split(' ')[0]))) {
        element.removeAttribute(name);
      }
    }
    const pictures = element.style.cssText.matchAll(/url\("?([^")]*)/g);
    if ([...pictures].some(([, address]) => isForeign(address))) element.removeAttribute('style');
  }
}

/** Some buttons open a page with a script, which does not run. */
function turnButtonsIntoLinks(page: DocumentFragment): void {
  for (const button of page.querySelectorAll('button')) {
    const [, , address] =
      /location\.href\s*=\s*(['"])(.*?)\1/.exec(button.dataset['onclick'] ?? '') ?? [];
    if (!address || !openableAddress(address)) continue;
    const link = document.createElement('a');
    link.setAttribute('href', address);
    link.className = button.className || 'btn btn--main';
    link.append(...button.childNodes);
    button.replaceWith(link);
  }
}

/** What comes later stays hidden until the page is opened again. */
function hideUntilTheirTime(page: DocumentFragment): void {
  for (const part of page.querySelectorAll<HTMLElement>('[id="hide"]')) {
    if (Date.parse(part.dataset['datetime'] ?? '') > operatorNow()) part.style.display = 'none';
  }
}

/** The part of this page with an id. Other pages in the stack may contain the same one. */
export function findPart(page: HTMLElement, id: string): HTMLElement | null {
  const name = CSS.escape(id);
  return page.querySelector(`[id="${name}"], a[name="${name}"]`);
}

/** Elements with the name "collapser" open and close the section whose id is their value. */
export function connectCollapsers(page: HTMLElement): void {
  for (const collapser of page.querySelectorAll<HTMLElement>('[name="collapser"]')) {
    const id = collapser.getAttribute('value') ?? '';
    const section = findPart(page, id);
    if (!section) continue;
    const isOpen = () => section.style.display !== 'none';
    const tellState = () => collapser.setAttribute('aria-expanded', String(isOpen()));
    tellState();
    collapser.addEventListener('click', () => {
      section.style.display = isOpen() ? 'none' : 'flex';
      const icon = findPart(page, `${id}-icon`);
      for (const name of ['icon-arrow-down', 'icon-arrow-up']) icon?.classList.toggle(name);
      tellState();
    });
  }
}
