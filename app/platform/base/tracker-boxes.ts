/**
 * The providers that track players, each with the box of the cookie policy that a visitor must have ticked.
 * A part of the register of outside providers, in a file of its own because the first screens need it, and not
 * the rest.
 */
export const trackerBoxes = {
  tagManager: 'cookies-statistics',
  sportradar: 'cookies-marketing',
  clickDimension: 'cookies-marketing',
} as const;

export type Tracker = keyof typeof trackerBoxes;
