import { AxeBuilder } from '@axe-core/playwright';
import { expect, test, type Page } from '@playwright/test';

const rules = ['wcag2a', 'wcag2aa', 'wcag21a', 'wcag21aa', 'wcag22aa'];
/** The other theme changes nothing but colours. */
const colourRules = ['color-contrast', 'link-in-text-block'];
/** On a busy machine, checking the contrast of a whole desktop page takes long. */
const checkMs = 60_000;

/** Checks what the page shows now against WCAG 2.2 AA, in the light and in the dark theme. */
export async function expectAccessible(page: Page): Promise<void> {
  test.setTimeout(test.info().timeout + checkMs);
  const chosen = await page.evaluate(() =>
    document.documentElement.classList.contains('theme-dark'),
  );
  for (const dark of [chosen, !chosen]) {
    await showTheme(page, dark);
    const checks = new AxeBuilder({ page });
    if (dark === chosen) checks.withTags(rules);
    else checks.withRules(colourRules);
    // Several times as fast. It leaves out the frames of other companies only, which are not ours to mend.
    const { violations } = await checks.setLegacyMode().analyze();
    const faults = violations.flatMap(({ id, nodes }) =>
      nodes.map((node) => `${id} at ${node.target.join(' ')}: ${node.failureSummary}`),
    );
    expect(faults, `barriers in the ${dark ? 'dark' : 'light'} theme`).toEqual([]);
  }
  await showTheme(page, chosen);
}

async function showTheme(page: Page, dark: boolean): Promise<void> {
  await page.evaluate(async (isDark) => {
    document.documentElement.classList.toggle('theme-dark', isDark);
    // During a transition, a colour belongs to neither theme, and a message that closes is still fading.
    const passing = document
      .getAnimations()
      .filter((animation) => animation.effect?.getComputedTiming().endTime !== Infinity)
      .map((animation) => animation.finished.catch(() => undefined));
    await Promise.all(passing);
  }, dark);
}
