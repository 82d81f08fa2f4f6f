import {
  afterRenderEffect,
  booleanAttribute,
  Component,
  computed,
  ElementRef,
  input,
  output,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { frameRights } from '../../platform/base/outside/frame-rights';
import { pageAddress } from '../../platform/base/outside/outside-address';

/** Shows an outside page in a frame that fills its place. */
@Component({
  selector: 'tq-outside-frame',
  template: `
    @if (page(); as page) {
      <iframe #frame [title]="frameTitle() ?? page.host" (load)="reportLoaded(frame)"></iframe>
    } @else {
      <p class="empty">{{ 'global.error' | translate }}</p>
    }
  `,
  styleUrl: './outside-frame.component.css',
  imports: [TranslatePipe],
})
export class OutsideFrameComponent {
  readonly url = input.required<string>();
  /**
   * For pages that are not trusted: they cannot lead the client to another address, nor
   * learn the client's address.
   */
  readonly isolated = input(false);
  /** What the frame shows, for screen readers. Without it, they read the host of the page. */
  readonly frameTitle = input<string>();
  readonly fullScreen = input(false, { transform: booleanAttribute });
  /** Emits when the frame has got a page. That may also be an error page. */
  readonly loaded = output();

  private readonly frame = viewChild<ElementRef<HTMLIFrameElement>>('frame');
  protected readonly page = computed(() => pageAddress(this.url()));

  constructor() {
    // Set in code, after `pageAddress` has checked the scheme. Angular accepts a bound address only with
    // `bypassSecurityTrust…`.
    afterRenderEffect(() => {
      const frame = this.frame()?.nativeElement;
      const page = this.page();
      if (!frame || !page) return;
      if (this.isolated()) isolate(frame, page);
      frame.allowFullscreen = this.fullScreen();
      open(frame, page);
    });
  }

  /** Opens the address anew, after the player has moved on inside the frame. */
  reload(): void {
    const frame = this.frame()?.nativeElement;
    const page = this.page();
    if (frame && page) open(frame, page);
  }

  /** Some browsers also report the empty page with which every frame begins. */
  protected reportLoaded(frame: HTMLIFrameElement): void {
    if (frame.getAttribute('src')) this.loaded.emit();
  }
}

function open(frame: HTMLIFrameElement, page: URL): void {
  // A second `src` would add a step to the history, and the way back would first go through all pages
  // of the frame.
  if (frame.hasAttribute('src')) frame.contentWindow?.location.replace(page.href);
  else frame.src = page.href;
}

function isolate(frame: HTMLIFrameElement, page: URL): void {
  frame.referrerPolicy = 'no-referrer';
  frame.sandbox.add(...frameRights);
  // Lets outside pages use their own storage. A page from the client's own address would
  // get the client's storage.
  if (page.origin !== location.origin) frame.sandbox.add('allow-same-origin');
}
