import { GlobalConfig } from '../base/global-config';

interface ScriptRules {
  createScriptURL(address: string): string;
}

interface OutsideScript {
  element: HTMLScriptElement;
  runs: Promise<boolean>;
}

const { trustedTypes } = globalThis as {
  trustedTypes?: { createPolicy(name: string, rules: ScriptRules): ScriptRules };
};
const rules: ScriptRules = { createScriptURL: (address) => address };
/** Under the content policy a script's address must come from a named policy. */
const policy = trustedTypes?.createPolicy('outside-scripts', rules) ?? rules;

const scripts = new Map<string, OutsideScript>();

/** Where the operator's configuration keeps the script of this name; undefined when it has none. */
export function scriptAddress(name: string): string | undefined {
  return GlobalConfig.properties.scriptUrls?.[name] || undefined;
}

/**
 * Puts a script on the page once, however often it is asked for, and tells whether it runs. Without
 * an address nothing happens. A failed load is logged, and the next call tries again.
 */
export function loadScript(address: string | undefined): Promise<boolean> {
  if (!address) return Promise.resolve(false);
  const script = scripts.get(address) ?? insertScript(address);
  scripts.set(address, script);
  return script.runs;
}

/** Takes the script's element off the page; the next call loads it anew. */
export function removeScript(address: string | undefined): void {
  if (!address) return;
  scripts.get(address)?.element.remove();
  scripts.delete(address);
}

function insertScript(address: string): OutsideScript {
  const element = document.createElement('script');
  element.src = policy.createScriptURL(address);
  const runs = new Promise<boolean>((resolve) => {
    element.onload = () => resolve(true);
    element.onerror = () => {
      console.warn(`Outside script not loaded: ${address}`);
      removeScript(address);
      resolve(false);
    };
  });
  document.head.append(element);
  return { element, runs };
}

/** Calls into an outside script; its failure must not stop the client's own work. */
export function callScript(call: () => void): void {
  try {
    call();
  } catch (error) {
    console.warn('Outside script failed', error);
  }
}
