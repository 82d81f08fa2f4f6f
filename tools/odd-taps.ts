import type { Page } from '@playwright/test';

/** Milliseconds from a tap on the next free odd to the frame that shows it on the ticket. */
export async function measureOddTap(page: Page): Promise<number> {
  const odd = page.locator('.odd-row:not(:has(.active-odd)) .odd-prematch:not(.locked)').first();
  await odd.hover();
  // The pointer's own effect on the row is not part of the tap.
  await page.waitForTimeout(300);
  const tap = await odd.evaluateHandle((button) => {
    const { promise: drawn, resolve } = Promise.withResolvers<number>();
    const begin = ({ timeStamp }: Event) => {
      const marked = new MutationObserver(() => {
        marked.disconnect();
        // Browsers tell the first place of an element right after the frame that drew it.
        const frame = new IntersectionObserver(() => {
          frame.disconnect();
          resolve(performance.now() - timeStamp);
        });
        frame.observe(button);
      });
      marked.observe(button, { attributeFilter: ['class'] });
    };
    button.addEventListener('click', begin, { capture: true, once: true });
    return { drawn };
  });
  await odd.click();
  return tap.evaluate(({ drawn }) => drawn);
}
