import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Operator } from '../operator.ts';
import { Content } from '../server/api.ts';
import { text } from '../server/fields.ts';
import { inLanguage } from '../server/localised.ts';
import { letters, pageFile } from '../server/page-files.ts';
import { symbolFile } from './game-pictures.ts';
import { closedGame, GameRounds } from './game-rounds.ts';
import type { GameStarts, StartedGame } from './game-starts.ts';
import { limitOf } from './table-limits.ts';

const pages = join(import.meta.dirname, '../outside/games');

/** The pages of the games, and what they ask while they run. */
export function gameFramesDomain(operator: Operator): void {
  const { clock, gameStarts, outside } = operator;
  const rounds = new GameRounds(operator);

  // The client asks for it to learn whether the games can be reached.
  outside.get('/robots.txt', () => new Content('text/plain', ''));

  outside.get('/games/files/archivo.woff2', () => letters('latin-wdth'));
  outside.get('/games/files/:file', ({ params }) => pageFile(pages, params['file']));

  outside.open('frames', '/games/:code');
  outside.get('/games/:code', ({ params }) => {
    const start = gameStarts.get(params['code']);
    return gamePage(start, open(start, gameStarts));
  });
  outside.get('/games/:code/state', ({ params }) =>
    gameStarts.get(params['code']).play.state?.(clock.now()),
  );
  // The player may pay in over the game, or play elsewhere meanwhile.
  outside.post('/games/:code/credit', ({ params, body }) => {
    const start = gameStarts.findOpen(params['code'], text(body, 'key'));
    return start && gameStarts.balanceOf(start);
  });
  outside.post('/games/:code/rounds', (call) => rounds.play(call));
}

/** What only the first page at the game's address learns, and what all others read instead. */
function open(start: StartedGame, gameStarts: GameStarts): Record<string, unknown> {
  if (start.isOpened) return { closed: inLanguage(closedGame, start.language) };
  start.isOpened = true;
  return {
    key: start.key,
    balance: gameStarts.balanceOf(start),
    freeSpins: gameStarts.freeSpinsOf(start),
  };
}

function gamePage(start: StartedGame, own: Record<string, unknown>): Content {
  const { colours, game, language, order, play, player } = start;
  const facts = {
    ...own,
    name: game.gameName,
    language,
    isReal: player !== null,
    wayBack: order.frameReturnUrl,
    colours,
    limit: limitOf(start),
    ...play.facts,
  };
  // "<" would let a name end the script.
  const json = JSON.stringify(facts).replaceAll('<', '\\u003c');
  const read = (name: string) => readFileSync(join(pages, `${name}.html`), 'utf8');
  return new Content(
    'text/html; charset=utf-8',
    read('game')
      .replaceAll('PAGE', play.page)
      .replace('SCENE', () => read(play.page))
      .replace('SYMBOLS', () => symbolFile)
      .replace('FACTS', () => json),
  );
}
