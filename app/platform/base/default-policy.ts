import { cleanMarkupText } from './clean-markup';
import { GlobalConfig } from './global-config';
import { providerHosts } from './outside-providers';

interface WritingRules {
  createHTML(markup: string): string;
  createScriptURL(address: string): string | null;
}

const { trustedTypes } = globalThis as {
  trustedTypes?: { createPolicy(name: string, rules: WritingRules): unknown };
};

/** Whether scripts may come from the host of this address: the client's own or a registered provider's. */
export function isAllowedScript(address: string): boolean {
  if (!URL.canParse(address, location.href)) return false;
  const { origin } = new URL(address, location.href);
  return origin === location.origin || providerHosts('scripts', GlobalConfig).has(origin);
}

/**
 * What the kit's icons and the scripts of outside providers write to the page as plain text passes
 * here: markup is cleaned, and further scripts come from registered hosts only.
 */
trustedTypes?.createPolicy('default', {
  createHTML: cleanMarkupText,
  createScriptURL: (address) => (isAllowedScript(address) ? address : null),
});
