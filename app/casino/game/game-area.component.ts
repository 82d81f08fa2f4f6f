import {
  afterRenderEffect,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  output,
  viewChild,
} from '@angular/core';
import {
  filter,
  from,
  fromEvent,
  map,
  merge,
  race,
  Subscription,
  switchMap,
  take,
  tap,
  timer,
} from 'rxjs';
import { isHostReached } from '../../platform/base/outside/host-reach';
import { pageAddress } from '../../platform/base/outside/outside-address';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import type { CasinoGame } from '../../platform/casino/casino-game';
import { followFrameHeight } from '../../platform/casino/frame-height';
import { providerOf } from '../../platform/casino/game-providers';
import { GameplayService } from '../../platform/casino/gameplay.service';

/** After this time a game is shown as far as it has come. Its last picture may take much longer. */
const loadPatienceMs = 3000;
/** How much longer than its page the question about the host may take. */
const reachPatienceMs = 1000;

/** The game itself, as its provider draws it. */
@Component({
  selector: 'tq-game-area',
  template: `
    @if (provider().drawing; as drawing) {
      <div class="drawn" [id]="drawing.elementId"></div>
    } @else {
      <!-- Everything that a page can do, except leading the client to another address. -->
      <iframe
        #frame
        id="seven-plugin"
        [class]="names().frame"
        sandbox="allow-downloads allow-forms allow-modals allow-orientation-lock allow-pointer-lock allow-popups allow-popups-to-escape-sandbox allow-presentation allow-same-origin allow-scripts allow-storage-access-by-user-activation"
        allow="autoplay; fullscreen; screen-wake-lock *"
        [title]="game().gameName"
      ></iframe>
    }
  `,
  host: { '[class]': 'names().around' },
  styles: `
    :host {
      display: block;
      flex: 1;
      min-height: 0;
      overflow-y: auto;
    }
    iframe {
      display: block;
      width: 100%;
      height: 100%;
      min-height: 100%;
      border: 0;
    }
    .drawn {
      height: 100%;
    }
  `,
})
export class GameAreaComponent {
  private readonly gameplayService = inject(GameplayService);
  private readonly viewTypeService = inject(ViewTypeService);

  readonly game = input.required<CasinoGame>();
  /** Undefined until the operator has started the game. */
  readonly url = input<string>();
  /** The game can be seen. False when its host may be out of reach. */
  readonly loaded = output<boolean>();
  /** The provider has sent the player back to the client. */
  readonly left = output();

  protected readonly provider = computed(() => providerOf(this.game()));
  /** The classes by which operators style the game and what is around it. */
  protected readonly names = computed(() => {
    const { provider } = this.game();
    const isNs7 = provider === 'NS7';
    const isGlobalBet = provider === 'GLOBAL_BET';
    if (this.viewTypeService.isViewTypeDesktop()) {
      const display = `lobby-game-display--games-display ${isNs7 ? 'ns7-games-h-fix' : 'not-ns7-games h-100'}`;
      return isGlobalBet ? { around: display, frame: '' } : { around: '', frame: display };
    }
    const around = isGlobalBet
      ? 'globalbet-container'
      : 'iframe-wrapper casino-game--iframe-wrapper';
    return { around, frame: isNs7 ? 'ns7-games' : '' };
  });
  private readonly frame = viewChild<ElementRef<HTMLIFrameElement>>('frame');

  constructor() {
    afterRenderEffect((onCleanup) => {
      const page = pageAddress(this.url() ?? '');
      const frame = this.frame()?.nativeElement;
      const { drawing, isFrameGrowing } = this.provider();
      if (!page) return;
      if (frame) {
        if (isFrameGrowing) onCleanup(followFrameHeight(frame, page.origin));
        const pages = this.followPages(frame, page.origin);
        onCleanup(() => pages.unsubscribe());
        frame.src = page.href;
      } else if (drawing) {
        onCleanup(this.gameplayService.drawGame(drawing, page.href));
        this.loaded.emit(true);
      }
    });
  }

  /** Tells when the game can be seen, and when it is left. */
  private followPages(frame: HTMLIFrameElement, origin: string): Subscription {
    const reached = from(isHostReached(origin));
    const loads = fromEvent(frame, 'load');
    const begins = timer(loadPatienceMs, 1000).pipe(filter(() => hostOf(frame) === undefined));
    const loaded = merge(loads, begins).pipe(
      filter(() => hostOf(frame) !== ''),
      take(1),
      // What has loaded may also be the browser's own error page. An answer that comes later is not told any
      // more, because the game must not move under the player's taps.
      switchMap(() => race(reached, timer(reachPatienceMs).pipe(map(() => true)))),
      tap((isReached) => this.loaded.emit(isReached)),
    );
    const left = loads.pipe(
      filter(() => hostOf(frame) === location.host),
      tap(() => this.left.emit()),
    );
    return merge(loaded, left).subscribe();
  }
}

/** Empty while the frame has no page yet. Undefined for a page of another host, which cannot be read. */
function hostOf(frame: HTMLIFrameElement): string | undefined {
  try {
    return frame.contentWindow?.location.host;
  } catch {
    return undefined;
  }
}
