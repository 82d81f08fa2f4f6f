/**
 * Goes with each request for the matches, results, tickets or transactions of some days. The operator is in another
 * time zone than many players, and a day is the player's day.
 */
export function playerTimeZone(): { timeZone: string } {
  return { timeZone: Intl.DateTimeFormat().resolvedOptions().timeZone };
}
