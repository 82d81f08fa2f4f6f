import { type GameProvider, gameProviders } from '../../app/platform/casino/game-providers.ts';
import { drawGame } from './game-pictures.ts';
import { games } from './games.ts';

interface Maker {
  /** As players know him. Without one he is called by his code. */
  name?: string;
  /** On phones, his games hide the header and the bars of the client. */
  fillsPhone?: boolean;
}

/** What this operator has set for makers of games, by their codes. */
const makers: Record<string, Maker> = {
  KETTLE: { name: 'Kettle & Co' },
  VELALIVE: { name: 'Vela Live' },
  OAKSTUDIO: { name: 'Oak Studio' },
  BLUEANVIL: { name: 'BLUE ANVIL' },
  REDCOMET: { name: 'RED COMET' },
  LUMEN7: { name: 'LUMEN 7' },
  TAMBURIN: { name: 'Tamburin' },
  NS7: { fillsPhone: true },
  LIW: { fillsPhone: true },
};

/** The codes of the makers whose games fill a phone. */
export const phoneFillers = Object.keys(makers).filter((code) => makers[code].fillsPhone);

/** The addresses of the scripts that draw games into the page, by the names that the client has for them. */
export const gameScripts = (outsideAddress: string): Record<string, string> =>
  Object.fromEntries(
    Object.values<GameProvider>(gameProviders).flatMap(({ drawing }) =>
      drawing
        ? [[drawing.script, `${outsideAddress}/scripts/drawn-game.js?into=${drawing.elementId}`]]
        : [],
    ),
  );

/** The room with all games of a maker. */
export const makerRoom = (provider: string): { code: string; label: string } => ({
  code: `maker-${provider.toLowerCase()}`,
  label: makers[provider]?.name ?? provider.replace('_', ' '),
});

const lastVirtualGames = new Map(
  games
    .filter(({ theme }) => theme === 'race' || theme === 'crash')
    .map((data) => [data.game.provider, data]),
);

/** Code of the room → its picture, with the maker's name. Only makers of virtual games have one. */
export const makerDrawings = new Map(
  [...lastVirtualGames].map(([provider, { symbol, colours }]) => {
    const { code, label } = makerRoom(provider);
    return [code, drawGame(label, symbol, colours)];
  }),
);
