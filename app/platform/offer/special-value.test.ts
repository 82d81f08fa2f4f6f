import { findMainLine } from './special-value';

const under = 10;
const over = 11;

/** Special value → odds of both sides. An odd of 0 is closed. */
type Lines = Record<string, [under: number, over: number]>;

function mainLine(lines: Lines): string | undefined {
  const side = (place: 0 | 1) =>
    Object.fromEntries(Object.entries(lines).map(([line, odds]) => [line, odds[place]]));
  const odds = { [under]: side(0), [over]: side(1) };
  return findMainLine([under, over], odds, (odd) => odd || undefined);
}

describe('the main line', () => {
  it.each<{ name: string; lines: Lines; line?: string }>([
    {
      name: 'is where the odds lie closest together',
      lines: { '1.5': [4.1, 1.2], '2.5': [2.06, 1.73], '3.5': [1.39, 2.9] },
      line: '2.5',
    },
    {
      name: 'is the lower number of equals, not the first text',
      lines: { '10.5': [1.9, 1.8], '9.5': [1.8, 1.9] },
      line: '9.5',
    },
    { name: 'may be negative', lines: { '0.5': [1.9, 1.8], '-0.5': [1.8, 1.9] }, line: '-0.5' },
    {
      name: 'is not a line with one side closed',
      lines: { '2.5': [2.06, 0], '3.5': [1.39, 2.9] },
      line: '3.5',
    },
    { name: 'is "NULL" where that is the only one', lines: { NULL: [1.5, 2.4] }, line: 'NULL' },
    { name: 'is missing when all is closed', lines: { '2.5': [0, 0] } },
  ])('$name', ({ lines, line }) => {
    expect(mainLine(lines)).toBe(line);
  });
});
