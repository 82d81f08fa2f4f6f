import { GlobalConfig } from '../configuration/global-config';
import { cleanMarkupText } from './clean-markup';
import { providerHosts } from './outside-providers';

interface WritingRules {
  createHTML(markup: string): string;
  createScriptURL(address: string): string | null;
}

const { trustedTypes } = globalThis as {
  trustedTypes?: { createPolicy(name: string, rules: WritingRules): unknown };
};

/**
 * Whether the client may load scripts from this address: from its own host or that of
 * a registered provider.
 */
export function isAllowedScript(address: string): boolean {
  if (!URL.canParse(address, location.href)) return false;
  const { origin } = new URL(address, location.href);
  return origin === location.origin || providerHosts('scripts', GlobalConfig).has(origin);
}

/**
 * The browser calls this policy when Ionic's icons or scripts of outside providers write plain
 * text to the page as markup or as the address of a script. Markup is cleaned, and scripts load
 * only from registered hosts.
 */
trustedTypes?.createPolicy('default', {
  createHTML: cleanMarkupText,
  createScriptURL: (address) => (isAllowedScript(address) ? address : null),
});
