import { drawGame } from './game-pictures.ts';
import { games } from './games.ts';

/** Codes of providers as players know them. */
const names: Record<string, string> = {
  ...{ KETTLE: 'Kettle & Co', VELALIVE: 'Vela Live', OAKSTUDIO: 'Oak Studio' },
  ...{ BLUEANVIL: 'BLUE ANVIL', REDCOMET: 'RED COMET', LUMEN7: 'LUMEN 7', TAMBURIN: 'Tamburin' },
};

/** The room with all games of a maker. */
export const makerRoom = (provider: string): { code: string; label: string } => ({
  code: `maker-${provider.toLowerCase()}`,
  label: names[provider] ?? provider.replace('_', ' '),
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
