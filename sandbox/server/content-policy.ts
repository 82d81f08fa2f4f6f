import type { Configuration } from '../../app/platform/base/global-config.ts';
import {
  providerHosts,
  providerPolicies,
  type ProviderUse,
} from '../../app/platform/base/outside-providers.ts';

/**
 * The strict content policy of the client: own scripts only, no inline script, markup through one
 * cleaning function. Others are let in by the register of outside providers, each once the
 * configuration has its address.
 */
export function contentPolicy(nonce: string, configuration: Configuration): string {
  const hosts = (use: ProviderUse) => [...providerHosts(use, configuration)];
  const directives: Record<string, string[]> = {
    'default-src': ["'self'"],
    'script-src': ["'self'", ...hosts('scripts')],
    'style-src': ["'self'", `'nonce-${nonce}'`],
    // Positions and sizes that the screens compute stand in style attributes.
    'style-src-attr': ["'unsafe-inline'"],
    'img-src': ["'self'", 'data:', 'blob:', ...hosts('pictures')],
    // Video is put together in the page.
    'media-src': ["'self'", 'blob:', ...hosts('media')],
    'connect-src': ["'self'", ...hosts('connections').flatMap(withSocket)],
    'frame-src': ["'self'", ...hosts('frames')],
    'object-src': ["'none'"],
    'base-uri': ["'self'"],
    'form-action': ["'self'", ...hosts('forms')],
    'frame-ancestors': ["'self'"],
    'require-trusted-types-for': ["'script'"],
    'trusted-types': [
      'angular',
      'angular#bundler',
      'default',
      'dompurify',
      'offline-worker',
      ...providerPolicies(configuration),
    ],
  };
  return Object.entries(directives)
    .map(([name, values]) => `${name} ${values.join(' ')}`)
    .join('; ');
}

/** A host named for its pages is not yet allowed as a websocket. */
const withSocket = (host: string): string[] =>
  host.startsWith('http') ? [host, host.replace('http', 'ws')] : [host];
