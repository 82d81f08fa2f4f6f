import {
  providerHosts,
  providerPolicies,
  type ProviderUse,
} from '../../app/platform/base/outside/outside-providers.ts';
import { listOf, type SettingSource } from '../../app/platform/base/configuration/settings.ts';

/**
 * The strict content policy of the client: only its own scripts, inline only the map of their names, and
 * markup only through one cleaning function. Other hosts come from the register of outside providers, and
 * only when the configuration contains their address.
 */
export function contentPolicy(nonce: string, configuration: SettingSource): string {
  const hosts = (use: ProviderUse) => [...providerHosts(use, configuration)];
  const directives: Record<string, string[]> = {
    'default-src': ["'self'"],
    'script-src': ["'self'", ...hosts('scripts'), `'nonce-${nonce}'`],
    'style-src': ["'self'", `'nonce-${nonce}'`],
    // The screens set positions and sizes in style attributes.
    'style-src-attr': ["'unsafe-inline'"],
    'img-src': ["'self'", 'data:', 'blob:', ...hosts('pictures')],
    // The page builds video streams itself, as blobs.
    'media-src': ["'self'", 'blob:', ...hosts('media')],
    'connect-src': ["'self'", ...hosts('connections').flatMap(withSocket)],
    'frame-src': ["'self'", ...hosts('frames')],
    'object-src': ["'none'"],
    'base-uri': ["'self'"],
    'form-action': ["'self'", ...hosts('forms')],
    // Betting-shop terminals show the client in a frame of their own program.
    'frame-ancestors': ["'self'", ...listOf('kioskHosts', configuration)],
    'require-trusted-types-for': ["'script'"],
    'trusted-types': [
      'angular',
      'angular#bundler',
      'default',
      'dompurify',
      'offline-worker',
      'page-schema',
      ...providerPolicies(configuration),
    ],
  };
  return Object.entries(directives)
    .map(([name, values]) => `${name} ${values.join(' ')}`)
    .join('; ');
}

/** In the policy, the address of a host does not cover its websockets, so they are listed too. */
const withSocket = (host: string): string[] =>
  host.startsWith('http') ? [host, host.replace('http', 'ws')] : [host];
