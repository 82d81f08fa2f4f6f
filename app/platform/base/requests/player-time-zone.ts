/**
 * Goes with each request for the matches, results or tickets of a day. The operator is in another time zone than many
 * players, and a day is the player's day.
 */
export function playerTimeZone(): { timeZone: string } {
  return { timeZone: Intl.DateTimeFormat().resolvedOptions().timeZone };
}
