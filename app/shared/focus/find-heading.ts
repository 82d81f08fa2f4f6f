/** The first heading of this level that the player can see or hear. In a button, the next Enter would press that. */
export const findHeading = (part: Element, level: 'h1' | 'h2' | 'h3'): HTMLElement | undefined =>
  [...part.querySelectorAll(level)].find(
    (one) => one.checkVisibility() && !one.closest('a, button, summary'),
  );
