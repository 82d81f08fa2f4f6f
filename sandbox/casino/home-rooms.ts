import type {
  CasinoHomeRoom,
  HomeRoomsByLobby,
  LobbyHomeRooms,
  RoomTag,
} from '../../app/platform/casino/lobby.ts';
import type { LobbyImplementation } from '../../app/platform/casino/lobby-info.ts';
import { Refusal } from '../server/api.ts';
import { list, record, text } from '../server/fields.ts';
import { inLanguage } from '../server/localised.ts';
import type { Operator } from '../operator.ts';
import { findLobby } from './lobbies.ts';
import type { LobbyContent } from './rooms.ts';

type Kind = Exclude<LobbyImplementation, 'unified'>;

/** Code of a room, and how its strip differs from the others, also on a wide screen only. */
type Plan = [code: string, more?: Partial<CasinoHomeRoom>, onWide?: Partial<CasinoHomeRoom>];

const plans: Record<Kind, Plan[]> = {
  classic: [
    // On a phone, the games begin right below the room bar.
    ['top', { numberOfRows: 2 }, { showRoomTags: true, showEgtJackpot: true }],
    ['recommended'],
    ['new', { thumbnailScaleFactor: 1.4, showInLobbyBanner: true }],
    ['myFavoriteGames'],
    ['jackpots', { showJackpot: true, showJackpotWinners: true, showFaziJackpot: true }],
    [
      'fruit',
      {
        numberOfRows: 2,
        enlargeGames: [1],
        gameSizes: [{ index: 8, size: 2 }],
        maxNumberOfGames: 14,
        showEgtJackpot: true,
        showEgtJackpotWinners: true,
      },
      { showEgtJackpot: false },
    ],
    ['book', { thumbnailScaleFactor: 0.8, showRoomTags: true }, { showRoomTags: false }],
    ['adventure'],
    ['crash', { thumbnailScaleFactor: 1.5 }],
  ],
  live: [
    ['tables', { thumbnailScaleFactor: 1.4, showInLobbyBanner: true }],
    ['limits', { thumbnailScaleFactor: 1.4 }],
  ],
  virtual: [
    ['races', { thumbnailScaleFactor: 1.4 }],
    ['crash', { thumbnailScaleFactor: 1.4 }],
  ],
};

const isKind = (kind: string): kind is Kind => Object.hasOwn(plans, kind);

export function homeRoomsDomain({ api, lobbyContent }: Operator): void {
  const shownPlans = { ...plans };
  const homeRooms = (kind: Kind, language: string, isWide: boolean) =>
    buildHomeRooms(kind, shownPlans[kind], lobbyContent, language, isWide);

  /** The rooms that the start pages of the casino show. */
  api.get('/ovix/lobby-home-rooms.json', ({ language, query }): HomeRoomsByLobby => {
    /** "mobile" or "desktop", which has room for longer rows. */
    const isWide = query.get('kind') === 'desktop';
    return {
      classic: homeRooms('classic', language, isWide),
      live: homeRooms('live', language, isWide),
      virtual: homeRooms('virtual', language, isWide),
    };
  });

  // The rooms are records of the client. What is missing in one of them is as usual.
  api.control('lobby', 'set-home-rooms', (body) => {
    const kind = text(body, 'kind');
    if (!isKind(kind)) throw new Refusal(400, '"kind" is classic, live or virtual');
    shownPlans[kind] = list(body, 'rooms').map((room) => [
      text(room, 'casinoRoomCode'),
      record(room) as Partial<CasinoHomeRoom>,
    ]);
  });
}

function buildHomeRooms(
  kind: Kind,
  plan: Plan[],
  lobbyContent: LobbyContent,
  language: string,
  isWide: boolean,
): LobbyHomeRooms {
  const lobby = lobbyContent.lobby(findLobby(kind, language).code, language)!;
  const makers = lobby.roomTags.filter(({ roomTag }) => roomTag === 'PROVIDERS');
  const favorites = inLanguage({ sr: 'Omiljene igre', en: 'Favourites' }, language);
  const labelOf = (code: string) =>
    lobby.casinoRooms.find((room) => room.code === code)?.label ?? favorites;
  const rooms = plan.map(([code, more, onWide]) => ({
    ...homeRoom(code, labelOf(code), makers, more),
    // A wide screen has room for the games in one row, unless one of them is drawn larger.
    ...(isWide && !more?.enlargeGames && { numberOfRows: 1 }),
    ...(isWide && onWide),
  }));
  if (plan === plans.live) {
    // The tables of another hall, which is closed.
    const iLobby = { ...lobby, lobbyCasinoGames: [] };
    rooms.push({ ...homeRoom('tables', labelOf('tables'), []), iLobby });
  }
  return {
    homeTabLabel: inLanguage({ sr: 'Lobi', en: 'Lobby' }, language),
    casinoHomeRooms: rooms,
  };
}

/** Without a lobby of its own, it shows the games of the lobby that the player is in. */
function homeRoom(
  casinoRoomCode: string,
  label: string,
  iRoomTags: RoomTag[],
  more: Partial<CasinoHomeRoom> = {},
): CasinoHomeRoom {
  return {
    casinoRoomCode,
    label,
    numberOfRows: 1,
    thumbnailScaleFactor: 1,
    enlargeGames: [],
    gameSizes: [],
    showRoomTags: false,
    iRoomTags,
    showJackpot: false,
    showEgtJackpot: false,
    showFaziJackpot: false,
    showJackpotWinners: false,
    showEgtJackpotWinners: false,
    showInLobbyBanner: false,
    ...more,
  };
}
