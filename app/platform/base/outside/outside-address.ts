const pages = ['http:', 'https:'];
/** Besides pages, a link may open a mail, a telephone call or an app store. */
const openable = [...pages, 'mailto:', 'tel:', 'market:', 'itms-apps:'];

/** The address when it may be opened outside the client; null for scripts, data and the like. */
export function openableAddress(address: string, base?: string): URL | null {
  return withScheme(address, openable, base);
}

/** The address when a frame may show it. */
export function pageAddress(address: string): URL | null {
  return withScheme(address, pages);
}

/** An operator's link in a language, for which "$lang$" stands in it. */
export const linkIn = (language: string, link: string): string =>
  link.replace('$lang$', () => language);

function withScheme(address: string, schemes: string[], base = location.origin): URL | null {
  if (!address || !URL.canParse(address, base)) return null;
  const resolved = new URL(address, base);
  return schemes.includes(resolved.protocol) ? resolved : null;
}
