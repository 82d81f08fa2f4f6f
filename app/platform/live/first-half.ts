/** The first half of a match is one half, or two quarters and the pause between them. */
const firstHalfPhases = [
  'FIRST_HALF',
  'FIRST_PERIOD',
  'FIRST_PAUSE',
  'Q1_Q2_PAUSE',
  'SECOND_PERIOD',
];

/** Until half-time the feed counts the score of the first half with, but it is no half-time score yet. */
export const isFirstHalfRunning = (phase = ''): boolean => firstHalfPhases.includes(phase);
