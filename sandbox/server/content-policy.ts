/** What the configuration lets in from other hosts. */
export interface AllowedAddresses {
  /** Outside providers, with scripts, pages and pictures of their own. */
  providers: string[];
  /** Only shown: pages in frames, and pictures. */
  pages: string[];
}

/**
 * The strict content policy of the client: own scripts only, no inline script, markup through one
 * cleaning function. Others are allowed by the hosts that the configuration names.
 */
export function contentPolicy(nonce: string, { providers, pages }: AllowedAddresses): string {
  const hosts = hostsOf(providers);
  const shownHosts = hostsOf([...providers, ...pages]);
  const directives: Record<string, string[]> = {
    'default-src': ["'self'"],
    'script-src': ["'self'", ...hosts],
    'style-src': ["'self'", `'nonce-${nonce}'`],
    // Positions and sizes that the screens compute stand in style attributes.
    'style-src-attr': ["'unsafe-inline'"],
    'img-src': ["'self'", 'data:', 'blob:', ...shownHosts],
    'connect-src': ["'self'", ...hosts],
    'frame-src': ["'self'", ...shownHosts],
    'object-src': ["'none'"],
    'base-uri': ["'self'"],
    'form-action': ["'self'", ...hosts],
    'frame-ancestors': ["'self'"],
    'require-trusted-types-for': ["'script'"],
    'trusted-types': [
      'angular',
      'angular#bundler',
      'default',
      'dompurify',
      'offline-worker',
      'outside-scripts',
    ],
  };
  return Object.entries(directives)
    .map(([name, values]) => `${name} ${values.join(' ')}`)
    .join('; ');
}

/** A path without a host is on the client's own one, which 'self' covers. */
function hostsOf(addresses: string[]): Set<string> {
  return new Set(addresses.flatMap((address) => URL.parse(address)?.origin ?? []));
}
