import { expect, test, type Sandbox } from './client.ts';

async function addMatch(sandbox: Sandbox, home: string, seconds: number): Promise<number> {
  const answer = await fetch(`${sandbox.address}/ovix/offer/categories/top?language=sr`);
  const leagues = (await answer.json()) as { id: string; name: string }[];
  const league = Number(leagues.find(({ name }) => name === 'Premier liga')!.id);
  const { match } = await sandbox.control('offer/add-match', { league, home, seconds });
  return match as number;
}

test('the odds of a row follow the operator and the clock', async ({ page, sandbox }, {
  project,
}) => {
  test.skip(project.name !== 'desktop', 'the phone shows the same matches league by league');
  const match = await addMatch(sandbox, 'Sloga', 3600);
  await addMatch(sandbox, 'Mladost', 64);
  await page.goto('/sr/ponuda/fudbal/s');
  const firstOdd = (team: string) =>
    page.locator('tq-match-top-desk', { hasText: team }).locator('.odd-prematch').first();

  await sandbox.control('offer/set-odd', { match, tipType: 1, odd: 7.77 });
  await expect(firstOdd('Sloga')).toHaveText('7.77');
  await sandbox.control('feed/disable', { feed: 'PREMATCH' });
  await expect(firstOdd('Sloga')).toHaveText('-');
  await sandbox.control('feed/enable', { feed: 'PREMATCH' });
  await expect(firstOdd('Sloga')).toHaveText('7.77');
  // Odds close a minute before the match, and the clock first ticks five seconds after the start.
  await expect(firstOdd('Mladost')).toHaveText('-', { timeout: 15_000 });
});
