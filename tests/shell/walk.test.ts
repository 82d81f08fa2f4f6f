import type { Page } from '@playwright/test';
import { expect, test } from '../client.ts';
import { areSame, look, type Sight } from '../walk-sight.ts';
import { RequestCount, Walker } from '../walker.ts';

/** `WALK_SEEDS=1,2,3` walks 30 steps for each of these seeds, else the walks are few and short. */
const seeds = process.env['WALK_SEEDS']?.split(',');
const length = seeds ? 30 : 6;

/** Two pages at rest that differ get this long to draw their lists and to hear of matches that begin. */
const DIFFERENCE_MS = 10_000;

test.use({ expectedErrors: [/status of 500|^Not loaded/] });

for (const start of ['ponuda', 'uzivo', 'rezultati', 'lobby-classic']) {
  for (const seed of seeds ?? ['1']) {
    test(`a second page shows the same after each step from ${start}, seed ${seed}`, async ({
      page,
      context,
    }) => {
      test.setTimeout(length * 60_000);
      const walker = new Walker(page, `${start} ${seed}`);
      const second = await context.newPage();
      const compare = comparison(walker, second);
      try {
        await walker.open(`/sr/${start}`);
        await compare();
        for (let step = 0; step < length; step++) {
          await walker.step();
          await compare();
        }
      } catch (error) {
        const story = ['The steps were:', ...walker.steps, `The address is now ${page.url()}`];
        if (error instanceof Error) error.message += `\n${story.join('\n')}`;
        throw error;
      }
      await second.close();
    });
  }
}

/** Opens the address of the walker's page in a second one, and expects both to show the same. */
function comparison(walker: Walker, second: Page): () => Promise<void> {
  const { page } = walker;
  const requests = new RequestCount(second);
  let address = '';
  return async () => {
    let walked: Sight;
    let opened: Sight;
    let differSince: number | undefined;
    do {
      await walker.tryAgain();
      await walker.rest();
      if (address !== page.url()) {
        address = page.url();
        differSince = undefined;
        await second.goto(address);
      }
      await requests.sinkTo(0);
      await walker.passFilters(second);
      [walked, opened] = await Promise.all([look(page), look(second)]);
      if (areSame(walked, opened)) return;
      differSince ??= performance.now();
    } while (performance.now() - differSince < DIFFERENCE_MS);
    const { choices } = opened;
    expect({ ...walked, choices }, 'The page and a second one at its address').toEqual(opened);
    throw new Error(`Both pages ${opened.isWaiting ? 'load for ever' : 'stay empty'}`);
  };
}
