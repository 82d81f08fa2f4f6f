import type { Page } from '@playwright/test';

/**
 * Begins to watch for one more element that matches the selector. The returned function waits for this
 * element and returns the page's time right after the frame that drew it.
 */
export async function watchForNext(page: Page, selector: string): Promise<() => Promise<number>> {
  const watch = await page.evaluateHandle((kind) => {
    const { promise: drawn, resolve, reject } = Promise.withResolvers<number>();
    setTimeout(() => reject(new Error(`No new ${kind} came`)), 10_000);
    const isWanted = (node: Node) =>
      node instanceof Element && (node.matches(kind) || node.querySelector(kind) !== null);
    // A search of the whole page would be part of the measured time.
    const changes = new MutationObserver((records) => {
      if (!records.some(({ addedNodes }) => [...addedNodes].some(isWanted))) return;
      changes.disconnect();
      // An observer reports the first position of an element after the browser has
      // painted the next frame.
      const frame = new IntersectionObserver(([{ time }]) => {
        frame.disconnect();
        resolve(time);
      });
      frame.observe(document.body);
    });
    changes.observe(document.body, { childList: true, subtree: true });
    return { drawn };
  }, selector);
  return () => watch.evaluate(({ drawn }) => drawn);
}

/** Waits until the first such element has another text, and the frame with it has been drawn. */
export async function watchText(page: Page, selector: string): Promise<() => Promise<void>> {
  const change = await page.evaluateHandle((kind) => {
    const drawn = new Promise<void>((resolve) => {
      const observer = new MutationObserver(() => {
        observer.disconnect();
        // An animation frame would be one too late when the text changes at the start of a frame.
        const frame = new IntersectionObserver(() => {
          frame.disconnect();
          resolve();
        });
        frame.observe(document.body);
      });
      const element = document.querySelector(kind)!;
      observer.observe(element, { characterData: true, subtree: true });
    });
    return { drawn };
  }, selector);
  return () => change.evaluate(({ drawn }) => drawn);
}
