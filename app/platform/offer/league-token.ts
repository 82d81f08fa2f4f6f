/** The parts of a `leagueGroupToken` that screens read. */
export interface LeagueToken {
  groupName: string;
  /** "0" for leagues that belong to no group. */
  groupId: string;
  flagId: string;
}

export function readLeagueToken(token: string | null | undefined): LeagueToken {
  const [, groupName = '', groupId = '0', flagId = ''] = (token ?? '').split('#');
  return { groupName, groupId, flagId };
}
