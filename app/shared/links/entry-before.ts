/**
 * The entry of this client before the present one. A frame in the page may have added steps of its own, and
 * `history.back` would go back only there. Older browsers do not tell the entry.
 */
export function entryBefore(): { url: string | null; open(): void } | undefined {
  const { navigation } = window as Partial<Pick<Window, 'navigation'>>;
  const entry = navigation?.entries()[(navigation.currentEntry?.index ?? 0) - 1];
  return entry && { url: entry.url, open: () => void navigation.traverseTo(entry.key) };
}
