import type { Page } from '@playwright/test';
import { expect } from './client.ts';

/** 0 when nothing has moved, 1 when all of the screen has moved by its whole height. */
const mostShift = 0.02;

interface Moved {
  node?: Node;
  previousRect: DOMRect;
  currentRect: DOMRect;
}

/** On the page just opened, no part has moved while others arrived: what comes late has its room from the start. */
export async function expectStill(page: Page): Promise<void> {
  const { sum, moved } = await page.evaluate(async () => {
    const shifts = await new Promise<PerformanceEntry[]>((resolve) => {
      new PerformanceObserver((list) => resolve(list.getEntries())).observe({
        type: 'layout-shift',
        buffered: true,
      });
      // Nothing is reported when nothing has moved.
      setTimeout(resolve, 200, []);
    });
    const entries = shifts as (PerformanceEntry & { value: number; sources: Moved[] })[];
    const describe = ({ node, previousRect: from, currentRect: to }: Moved) => {
      const name = node instanceof Element ? `${node.localName}.${node.className}` : 'text';
      return `${name} from ${from.x}, ${from.y} to ${to.x}, ${to.y}`;
    };
    return {
      sum: entries.reduce((total, { value }) => total + value, 0),
      moved: entries.map(
        ({ startTime, value, sources }) =>
          `${Math.round(startTime)} ms, ${value.toFixed(3)}: ${sources.map(describe).join(', ')}`,
      ),
    };
  });
  expect(sum, `${page.url()}\n${moved.join('\n')}`).toBeLessThan(mostShift);
}
