import type { CasinoGame } from './casino-game.ts';

/** Announced, running and finished, in this order. */
export type TournamentStatus = 'ANNOUNCE' | 'ACTIVE' | 'OVER';

/** The values of a round's status. Every other value means that the round is over. */
export const roundStatus = { notStarted: 0, running: 1, over: 2 } as const;

export interface RankingRow {
  position: number;
  /** For the player himself it is his account number. Others are shown with a part of theirs. */
  displayUserCode: string;
  displayName: string;
  /** "--" in rows that only fill the list. */
  points: number | '--';
  /** The prize, as the player reads it. */
  giftName?: string;
}

/** Moments are milliseconds since the epoch. */
export interface Round {
  iTournamentRound: {
    roundNumber: number;
    /** 0 not started, 1 running, 2 over. */
    status: number;
    startDateTime: number;
    endDateTime: number;
  };
  iTournamentRangList: RankingRow[];
  /** Missing when nobody is logged in, or when the player has no points in this round. */
  iUserTournamentRank?: { points?: number; position?: number };
}

/** A casino tournament. The list of tournaments has no rounds and games; one by one they have. */
export interface Tournament {
  status: TournamentStatus;
  /** In the player's language. */
  translatedName: string;
  /** Milliseconds since the epoch, like `startDateTime`. */
  endDateTime: number;
  /** File ending of the picture `imageId`, such as "svg". */
  imageFileType: string;
  /** So many places at the top of a ranking win a prize. */
  numOfFeaturedWinners: number;
  iTournamentRoundData?: Round[];
  casinoGames?: CasinoGame[];
  iTournament: {
    /** The `tournamentId` in `GET /ovix/tournament.json`. */
    id: string;
    /** The client loads the picture from `GET /ovix/img/:design/icimage_ID.TYPE`. */
    imageId?: number;
    startDateTime: number;
    /** All prizes of a round together. 0 when there are none. */
    fundPerRound: number;
    ccy: string;
    /** Lower stakes bring no points. */
    minBet: number;
    /** How many rounds the tournament has. */
    maxRounds: number;
    /** The page with the rules on the content site. */
    externalRulesURL?: string;
  };
}
