import { settleScript } from '../../platform.fixture';
import { GlobalConfig } from '../configuration/global-config';
import { loadScript, removeScript } from './outside-scripts';

const address = 'https://chat.example/widget.js';
const elements = () => document.querySelectorAll<HTMLScriptElement>(`script[src="${address}"]`);

describe('outside scripts', () => {
  beforeEach(() => {
    GlobalConfig.properties.scriptUrls = { chat: address };
  });

  afterEach(() => {
    GlobalConfig.properties.scriptUrls = {};
    removeScript(address);
  });

  it('are loaded only once, and not at all without an address', async () => {
    expect(await loadScript(undefined)).toBe(false);
    expect(await loadScript('')).toBe(false);
    expect(document.scripts).toHaveLength(0);

    const loads = [loadScript(address), loadScript(address)];
    await settleScript(address, 'load');
    expect(elements()).toHaveLength(1);
    expect(await Promise.all(loads)).toEqual([true, true]);
  });

  it('can be loaded again after a failure, which does not throw', async () => {
    const warn = vi.spyOn(console, 'warn').mockReturnValue();

    const load = loadScript(address);
    await settleScript(address, 'error');
    expect(await load).toBe(false);
    expect(warn).toHaveBeenCalledWith(`Outside script not loaded: ${address}`);

    const next = loadScript(address);
    await settleScript(address, 'load');
    expect(await next).toBe(true);
  });

  it.each(['https://stranger.example/widget.js', 'data:text/javascript,steal()'])(
    'do not come from %s, where no provider is registered',
    async (stranger) => {
      vi.spyOn(console, 'warn').mockReturnValue();
      expect(await loadScript(stranger)).toBe(false);
      expect(document.scripts).toHaveLength(0);
    },
  );

  it('are not run when they are removed before they have loaded', async () => {
    const load = loadScript(address);
    removeScript(address);
    expect(await load).toBe(false);
    expect(elements()).toHaveLength(0);
  });
});
