/** Records call the dinar "din", but players know it as "RSD". */
export function formatCcy(currency: string): string {
  return currency.toLowerCase() === 'din' ? 'RSD' : currency;
}
