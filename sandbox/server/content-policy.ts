/**
 * The strict content policy of the client: own scripts only, no inline script, markup through one
 * cleaning function. Outside providers are allowed by the hosts that the configuration names.
 */
export function contentPolicy(nonce: string, providerAddresses: string[]): string {
  // A path without a host is on the client's own one, which 'self' covers.
  const hosts = new Set(providerAddresses.flatMap((address) => URL.parse(address)?.origin ?? []));
  const directives: Record<string, string[]> = {
    'default-src': ["'self'"],
    'script-src': ["'self'", ...hosts],
    'style-src': ["'self'", `'nonce-${nonce}'`],
    // Positions and sizes that the screens compute stand in style attributes.
    'style-src-attr': ["'unsafe-inline'"],
    'img-src': ["'self'", 'data:', 'blob:', ...hosts],
    'connect-src': ["'self'", ...hosts],
    'frame-src': ["'self'", ...hosts],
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
