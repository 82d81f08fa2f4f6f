import { loadScript, removeScript } from './outside-scripts';

const address = 'https://chat.example/widget.js';
const elements = () => document.querySelectorAll<HTMLScriptElement>(`script[src="${address}"]`);

describe('outside scripts', () => {
  afterEach(() => removeScript(address));

  it('stand on the page once, and not at all without an address', async () => {
    expect(await loadScript(undefined)).toBe(false);
    expect(await loadScript('')).toBe(false);
    expect(document.scripts).toHaveLength(0);

    const loads = [loadScript(address), loadScript(address)];
    expect(elements()).toHaveLength(1);
    elements()[0].dispatchEvent(new Event('load'));
    expect(await Promise.all(loads)).toEqual([true, true]);
  });

  it('are tried again after a failure that broke nothing', async () => {
    const warn = vi.spyOn(console, 'warn').mockReturnValue();

    const load = loadScript(address);
    elements()[0].dispatchEvent(new Event('error'));
    expect(await load).toBe(false);
    expect(warn).toHaveBeenCalledOnce();

    void loadScript(address);
    expect(elements()).toHaveLength(1);
  });
});
