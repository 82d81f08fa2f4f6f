/** The pseudo-sport at the head of the sport lists; it stands for all sports. */
export const HighlightedSportKey = 'highlighted';
