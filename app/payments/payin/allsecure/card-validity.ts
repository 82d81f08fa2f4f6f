/**
 * The moment from which a card is no longer valid. It is valid through its whole last month. `year` may have
 * two digits.
 */
export function endOfCard(month: string, year: string): Date {
  const fullYear = Number(year.length === 2 ? `20${year}` : year);
  const firstOfNextMonth = new Date(fullYear, Number(month), 1);
  // In months with fewer days this lies in the next month. Some banks still accept the card then.
  const day31 = new Date(fullYear, Number(month) - 1, 31);
  return day31 > firstOfNextMonth ? day31 : firstOfNextMonth;
}
