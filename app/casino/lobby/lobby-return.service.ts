import {
  afterRenderEffect,
  ElementRef,
  inject,
  Service,
  type Signal,
  untracked,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationStart, Router } from '@angular/router';
import { filter, map, takeUntil, takeWhile, tap } from 'rxjs';
import { isCovered } from '../../shared/page-base/is-covered';
import { growthOf } from '../../shared/scrolling/growth';
import { playerActs } from '../../shared/scrolling/player-acts';
import { LobbyHandlerService, type LobbyState } from '../state/lobby-handler.service';

interface Reached {
  /** Number of tiles. */
  shown: number;
  scrolled: number;
}

export interface Left extends Reached {
  /** The strips that were scrolled to the side, by their names. */
  strips: Map<string, Reached>;
  /** The tile that had the focus of a keyboard. */
  tile?: string;
}

/**
 * How far the player had come in the lobby that he left last, and in each of its strips. The desktop needs it: there
 * the page scrolls together with its layout, and is built anew when he comes back from a game. Whoever enters a lobby
 * by a menu begins at its top.
 */
@Service()
export class LobbyReturnService {
  private last: { place: string; left: Left } | undefined;

  constructor() {
    const lobbyHandlerService = inject(LobbyHandlerService);
    inject(Router)
      .events.pipe(filter((event) => event instanceof NavigationStart))
      .subscribe((event) => {
        const { lobbyCode } = lobbyHandlerService.getLobbyStateSnapshotValue() ?? {};
        const isByMenu = event.navigationTrigger === 'imperative' && lobbyCode === undefined;
        if (isByMenu) this.last = undefined;
      });
  }

  leave(place: LobbyState, left: Left): void {
    this.last = { place: JSON.stringify(place), left };
  }

  find(place: LobbyState): Left | undefined {
    return this.last?.place === JSON.stringify(place) ? this.last.left : undefined;
  }
}

/** For a lobby: notes how far the player has come when he leaves it, and leads him back there. */
export function keepPlace(place: Signal<LobbyState>, shown: Signal<number>): void {
  const lobby = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const lobbyReturnService = inject(LobbyReturnService);
  const isPageCovered = isCovered();
  afterRenderEffect((onCleanup) => {
    if (isPageCovered()) return;
    onCleanup(returnWhenDrawn(lobby, lobbyReturnService.find(untracked(place))));
  });
  inject(Router)
    .events.pipe(
      filter((event) => event instanceof NavigationStart),
      takeUntilDestroyed(),
    )
    .subscribe(() => {
      const scrolled = scrollerOf(lobby)?.scrollTop;
      if (scrolled === undefined) return;
      const tile = lobby.querySelector(':focus-visible')?.closest('tq-lobby-game');
      lobbyReturnService.leave(place(), {
        shown: shown(),
        scrolled,
        strips: readStrips(lobby),
        tile: tile ? describe(tile) : undefined,
      });
    });
}

/** What scrolls a lobby on the desktop. Undefined while its page is not on the screen, and on the phone. */
const scrollerOf = (lobby: HTMLElement): Element | undefined =>
  (lobby.offsetParent && lobby.closest('.page-flow')) ?? undefined;

/** The strips of games and of makers. Banners move by themselves, and the room bar follows the chosen room. */
const stripsOf = (lobby: HTMLElement): Element[] => [
  ...lobby.querySelectorAll(':is(tq-casino-home-room, .tag-row) > .scroll-x'),
];

const headingOf = (part: Element): string | undefined =>
  part.closest('tq-casino-home-room')?.querySelector('h2')?.textContent.trim();

/** A strip of makers has no heading, so the first of them names it. */
const nameOf = (strip: Element): string =>
  headingOf(strip) ?? strip.querySelector('button')?.textContent.trim() ?? '';

const readStrips = (lobby: HTMLElement): Map<string, Reached> =>
  new Map(
    stripsOf(lobby)
      .filter(({ scrollLeft }) => scrollLeft > 0)
      .map((strip) => {
        const shown = strip.querySelectorAll('tq-lobby-game').length;
        return [nameOf(strip), { shown, scrolled: strip.scrollLeft }];
      }),
  );

/** Several strips can have the same game, so the heading of the strip belongs to the name of its tile. */
const describe = (tile: Element): string =>
  `${headingOf(tile)}: ${tile.querySelector('.open')?.ariaLabel}`;

/**
 * Scrolls a lobby and its strips as soon as they are long enough, and gives the focus back to its tile, unless the
 * player does something before.
 */
function returnWhenDrawn(lobby: HTMLElement, left?: Left): () => void {
  const { scrolled: top = 0, tile } = left ?? {};
  const stripsToCome = new Map(left?.strips);
  const scrollStrips = () => {
    for (const strip of stripsOf(lobby)) {
      const { scrolled = 0 } = stripsToCome.get(nameOf(strip)) ?? {};
      if (scrolled === 0) continue;
      strip.scrollTo({ left: scrolled, behavior: 'instant' });
      if (strip.scrollLeft >= scrolled - 1) stripsToCome.delete(nameOf(strip));
    }
  };
  const isThere = (scroller: Element) => {
    const isLongEnough = scroller.scrollTop >= top - 1 && stripsToCome.size === 0;
    if (!tile) return isLongEnough;
    const drawn = [...lobby.querySelectorAll('tq-lobby-game')];
    const found = drawn.find((one) => describe(one) === tile);
    found?.querySelector<HTMLElement>('.open')?.focus();
    return isLongEnough && !!found;
  };
  const returning = growthOf(lobby)
    .pipe(
      map(() => scrollerOf(lobby)),
      tap((scroller) => scroller?.scrollTo({ top, behavior: 'instant' })),
      tap(scrollStrips),
      takeWhile((scroller) => scroller !== undefined && !isThere(scroller)),
      takeUntil(playerActs()),
    )
    .subscribe();
  return () => returning.unsubscribe();
}
