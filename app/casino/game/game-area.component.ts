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
import { pageAddress } from '../../platform/base/outside-address';
import type { CasinoGame } from '../../platform/casino/casino-game';
import { followFrameHeight } from '../../platform/casino/frame-height';
import { GameplayService } from '../../platform/casino/gameplay.service';

/** These providers draw their games into the page themselves, into the element with this id. */
const containers: Record<string, string | undefined> = {
  LIW: 'magicwin_container',
  GLOBAL_BET: 'globalbet',
};
/** The games of these providers are as high as their content, and the player scrolls them. */
const growing = ['NS7', 'ELBET'];

/** The game itself, as its provider draws it. */
@Component({
  selector: 'tq-game-area',
  template: `
    @if (container(); as id) {
      <div class="drawn" [id]="id"></div>
    } @else {
      <iframe
        #frame
        id="seven-plugin"
        allow="autoplay; fullscreen; screen-wake-lock *"
        [title]="game().gameName"
        (load)="follow(frame)"
      ></iframe>
    }
  `,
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

  readonly game = input.required<CasinoGame>();
  /** Undefined until the operator has started the game. */
  readonly url = input<string>();
  readonly loaded = output();
  /** The provider has sent the player back to the client. */
  readonly left = output();

  protected readonly container = computed(() => containers[this.game().provider]);
  private readonly frame = viewChild<ElementRef<HTMLIFrameElement>>('frame');

  constructor() {
    afterRenderEffect((onCleanup) => {
      const page = pageAddress(this.url() ?? '');
      const frame = this.frame()?.nativeElement;
      if (!page) return;
      if (frame) {
        if (growing.includes(this.game().provider))
          onCleanup(followFrameHeight(frame, page.origin));
        frame.src = page.href;
      } else {
        if (this.game().provider === 'LIW') this.gameplayService.startLiwGame();
        onCleanup(() => this.gameplayService.removeGameScripts());
        this.loaded.emit();
      }
    });
  }

  protected follow(frame: HTMLIFrameElement): void {
    // The empty frame has loaded, before it has an address.
    if (!frame.getAttribute('src')) return;
    this.loaded.emit();
    try {
      if (frame.contentWindow?.location.host === location.host) this.left.emit();
    } catch {
      // The page of another host cannot be read: the game goes on.
    }
  }
}
