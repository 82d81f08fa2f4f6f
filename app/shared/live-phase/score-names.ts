/** What screen readers call the figures of a match. The eye knows them by their place, colour or icon. */
export const scoreNames: Record<string, string> = {
  CURRENT_SCORE: 'results.score',
  FIRST_HALF: 'results.half_time',
  GAME_SCORE: 'live.points',
  CURRENT_PERIOD_SCORE: 'live.current_set',
  FULLTIME_RC: 'live.red_cards',
  FULLTIME_YC: 'live.yellow_cards',
  FULLTIME_CORNERS: 'live.corners',
  FULLTIME_PENALTY: 'live.penalties',
};
