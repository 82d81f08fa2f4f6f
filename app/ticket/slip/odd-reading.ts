/**
 * How long a changed odd must be in sight before a press accepts it. In a running match it may change again within a
 * second, and the player must have time to press in between.
 */
export const oddReadingMs = (): number => 300;
