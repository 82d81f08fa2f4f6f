/*
 * Puts together what a lobby shows: its rooms, its games and the tags that group rooms. The tables
 * say which rooms an implementation has and which games belong to it, and `LobbyContent` lays an
 * operator's own changes over them. A request goes through `lobby`, which picks rooms and games,
 * to `buildLobby`, which sorts the games into the rooms. Nothing built is kept, so a change by a
 * control shows in the next answer.
 */
import { providerOf } from '../../app/platform/casino/game-providers.ts';
import type { CasinoRoom, Lobby, RoomTag } from '../../app/platform/casino/lobby.ts';
import type { LobbyImplementation, LobbyInfo } from '../../app/platform/casino/lobby-info.ts';
import { Refusal } from '../server/api.ts';
import { list, number, optional, text } from '../server/fields.ts';
import { inLanguage, type Localised } from '../server/localised.ts';
import type { Operator } from '../operator.ts';
import { picture } from '../start-up/pictures.ts';
import { type GameData, games, isLiveTable, mixed, type Theme } from './games.ts';
import { findLobbyByCode } from './lobbies.ts';
import { makerRoom } from './makers.ts';

/**
 * A room is a rule, not a list: `has` is asked about each game of the lobby whenever the lobby is
 * built, so copied games find their rooms by themselves.
 */
interface RoomData {
  code: string;
  label: Localised;
  has: (data: GameData) => boolean;
  recommended?: boolean;
  isWidget?: boolean;
}

const isOf =
  (...themes: Theme[]) =>
  ({ theme }: GameData) =>
    themes.includes(theme);

const top: RoomData = {
  code: 'top',
  label: { sr: 'Najpopularnije igre', en: 'Top games' },
  has: ({ game }) => game.favorite,
};
/**
 * All games of the lobby at hand, not of the casino, since rooms choose only among the games that
 * `belongsTo` has let through.
 */
const all: RoomData = { code: 'all', label: { sr: 'Sve igre', en: 'All games' }, has: () => true };

/** In the order of the room bar. */
const roomsOf: Record<LobbyImplementation, RoomData[]> = {
  classic: [
    {
      code: 'recommended',
      label: { sr: 'Za Vas', en: 'Recommended' },
      // The top games have a strip of their own, right above.
      has: ({ game }) => !game.favorite && (game.inTournament || game.usedInJackpot),
      recommended: true,
    },
    { code: 'new', label: { sr: 'Nove igre', en: 'New games' }, has: ({ game }) => game.newGame },
    top,
    {
      code: 'jackpots',
      label: { sr: 'Džekpotovi', en: 'Jackpots' },
      has: ({ game }) => game.usedInJackpot,
    },
    { code: 'fruit', label: { sr: 'Voćkice', en: 'Fruit slots' }, has: isOf('fruit') },
    { code: 'book', label: { sr: 'Knjige', en: 'Book games' }, has: isOf('book') },
    { code: 'adventure', label: { sr: 'Avanture', en: 'Adventures' }, has: isOf('adventure') },
    { code: 'gems', label: { sr: 'Dragulji', en: 'Gems' }, has: isOf('gems') },
    { code: 'crash', label: { sr: 'Kreš igre', en: 'Crash games' }, has: isOf('crash') },
    { code: 'soon', label: { sr: 'Stiže uskoro', en: 'Arriving soon' }, has: () => false },
    { ...all, isWidget: true, code: 'widget' },
    all,
  ],
  live: [
    { code: 'tables', label: { sr: 'Svi stolovi', en: 'All tables' }, has: isLiveTable },
    {
      code: 'limits',
      label: { sr: 'Stolovi po izboru', en: 'Tables of your choice' },
      has: ({ game }) => Boolean(providerOf(game).hasLimits),
    },
  ],
  virtual: [
    { code: 'races', label: { sr: 'Trke', en: 'Races' }, has: isOf('race') },
    { code: 'crash', label: { sr: 'Brze igre', en: 'Quick games' }, has: isOf('crash') },
  ],
  unified: [top, all],
};

/**
 * Decides before any room does. Crash games belong to both the classic and the virtual lobby, and
 * a game that fits no other implementation still shows in the unified one.
 */
const belongsTo: Record<LobbyImplementation, (data: GameData) => boolean> = {
  classic: isOf('fruit', 'book', 'gems', 'adventure', 'crash'),
  live: isLiveTable,
  virtual: isOf('race', 'crash'),
  unified: () => true,
};

/** The lobbies with their rooms and games. Controls change them for as long as this operator lives. */
export class LobbyContent {
  /**
   * Each `game` is copied too, so that changing one here leaves the shared list and other
   * operators as they are. The originals stay in front, as `copyGames` relies on that.
   */
  readonly games: GameData[] = games.map((data) => ({ ...data, game: { ...data.game } }));
  /** Code of a lobby → its rooms, where they are not the usual ones. */
  private readonly changedRooms = new Map<string, RoomData[]>();

  find(gid: number): GameData | undefined {
    return this.games.find(({ game }) => game.gid === gid);
  }

  /** Has each game this many times more, under other names. Large operators have thousands. */
  copyGames(times: number): void {
    // Only the originals are copied, never earlier copies. After 5 and then 2, each game has two
    // copies, and 0 takes all copies away.
    const originals = this.games.slice(0, games.length);
    const copies = Array.from({ length: times }, (_, index) =>
      originals.map((data) => copyGame(data, index + 1)),
    );
    // Replaces everything behind the originals in place, as the field is readonly.
    this.games.splice(games.length, Infinity, ...copies.flat());
  }

  /** Gives a lobby these rooms, in this order. One that it has already needs only its code. */
  setRooms(lobby: string, rooms: { code: string; label?: string; games?: unknown[] }[]): void {
    // Only the implementation is read from it, so the language does not matter.
    const info = findLobbyByCode(lobby, 'en');
    if (!info) throw new Refusal(404, `There is no lobby "${lobby}"`);
    const usual = roomsOf[info.implementationName];
    // Stored once all rooms are made: a refused room leaves the lobby with the rooms it had
    // before.
    this.changedRooms.set(
      lobby,
      rooms.map(({ code, label, games: gids }) => {
        // Looked up among the usual rooms, not the changed ones, so a room added by an earlier
        // call must bring its games again.
        const room = usual.find((one) => one.code === code);
        if (!room && !gids) throw new Refusal(400, `The new room "${code}" needs games`);
        // Later parts win. A usual room keeps its label and rule unless the call brings others,
        // and the rule of a new room, which lets nothing in, is always replaced by its list of
        // games. The numbers are compared strictly, so "12" does not match 12.
        return {
          ...(room ?? { code, label: { en: code }, has: () => false }),
          ...(label !== undefined && { label: { en: label } }),
          ...(gids && { has: ({ game }: GameData) => gids.includes(game.gid) }),
        };
      }),
    );
  }

  /** A whole lobby, or undefined. */
  lobby(code: string, language: string): Lobby | undefined {
    const info = findLobbyByCode(code, language);
    if (!info) return undefined;
    const rooms = this.changedRooms.get(code) ?? roomsOf[info.implementationName];
    // Both live lobbies share one implementation, so the VIP one is told apart by its code and
    // narrowed by the names of games. Copies stay in it, since their number is added at the end of
    // the name.
    const ofLobby = this.games
      .filter(belongsTo[info.implementationName])
      .filter(({ game }) => code !== 'LIVE_VIP' || game.gameName.startsWith('VIP'));
    return buildLobby(info, rooms, ofLobby, language);
  }
}

function copyGame(data: GameData, copy: number): GameData {
  const { gid, gameId, gameName } = data.game;
  // The first copy of game 12 gets the number 1012 and a name ending in 2. Numbers stay unique as
  // long as no two originals lie a multiple of 1000 apart.
  const own = {
    gid: gid + 1000 * copy,
    gameId: `${gameId}-${copy}`,
    gameName: `${gameName} ${copy + 1}`,
  };
  return { ...data, game: { ...data.game, ...own } };
}

function buildLobby(
  info: LobbyInfo,
  roomData: RoomData[],
  ofLobby: GameData[],
  language: string,
): Lobby {
  // Rooms without games are kept, as "soon" has none by its rule. The index comes from `map`, so
  // the rooms of the makers count from 0 again.
  const build = (room: RoomData, index: number): CasinoRoom => ({
    code: room.code,
    label: inLanguage(room.label, language),
    recommendedRoom: room.recommended ?? false,
    isWidget: room.isWidget ?? false,
    sortValue: index,
    imageFileType: '',
    gameIds: mixed(ofLobby.filter(room.has)).map(({ game }) => game.gid),
  });
  const rooms = roomData.map(build);
  // Taken from the games of this lobby, so a maker without a game here gets no room. The set keeps
  // the order in which the makers first appear.
  const makers = [...new Set(ofLobby.map(({ game }) => game.provider))]
    .map((provider): RoomData => {
      const { code, label } = makerRoom(provider);
      return { code, label: { en: label }, has: ({ game }) => game.provider === provider };
    })
    .map(build)
    // All other lobbies show the makers by their names.
    .map((room) => (info.implementationName === 'virtual' ? withPicture(room) : room));
  // A tag without rooms is dropped: the live lobby, for one, usually has no themes.
  const roomTags: RoomTag[] = [
    {
      roomTag: 'PROVIDERS',
      roomTagLabel: inLanguage({ sr: 'Proizvođači', en: 'Providers' }, language),
      casinoRooms: makers,
      lobbyCode: info.code,
    },
    {
      roomTag: 'THEMES',
      roomTagLabel: inLanguage({ sr: 'Teme', en: 'Themes' }, language),
      casinoRooms: rooms.filter((room) =>
        ['fruit', 'book', 'gems', 'adventure'].includes(room.code),
      ),
      lobbyCode: info.code,
    },
  ].filter((tag) => tag.casinoRooms.length > 0);
  return {
    ...info,
    // The rooms of the makers are reached by their tag.
    casinoRooms: [...rooms, ...makers.map((room) => ({ ...room, isWidget: true }))],
    roomTags,
    lobbyCasinoGames: ofLobby.map(({ game }) => ({ casinoGame: game })),
  };
}

/**
 * Looks the picture up by the code from `makerRoom`, the same code under which `makerDrawings`
 * keeps its drawings.
 */
function withPicture(room: CasinoRoom): CasinoRoom {
  const { id, fileType } = picture(room.code);
  return { ...room, imageId: id, imageFileType: fileType };
}

export function roomsDomain({ api, lobbyContent }: Operator): void {
  /** The rooms of a lobby, with their games. */
  api.get('/ovix/lobby.json', ({ query, language }) => {
    /** As in `GET /ovix/lobbies.json`. */
    const lobby = lobbyContent.lobby(query.get('code') ?? '', language);
    // Also the answer for a code that is not in the table. A lobby taken off the list is still
    // served.
    if (!lobby) throw new Refusal(404, 'There is no such lobby');
    return lobby;
  });

  api.control('game', 'copy-all', (body) => lobbyContent.copyGames(number(body, 'times')));
  api.control('lobby', 'set-rooms', (body) => {
    const rooms = list(body, 'rooms').map((room) => ({
      code: text(room, 'code'),
      label: optional(text, room, 'label'),
      games: optional(list, room, 'games'),
    }));
    lobbyContent.setRooms(text(body, 'lobby'), rooms);
  });
}
