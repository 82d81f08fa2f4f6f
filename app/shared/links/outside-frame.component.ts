import {
  afterRenderEffect,
  Component,
  computed,
  ElementRef,
  input,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { pageAddress } from './outside-address';

/** An outside page inside the client, as large as its place. */
@Component({
  selector: 'tq-outside-frame',
  template: `
    @if (page(); as page) {
      <iframe #frame [title]="page.host"></iframe>
    } @else {
      <p class="empty">{{ 'global.error' | translate }}</p>
    }
  `,
  styleUrl: './outside-frame.component.css',
  imports: [TranslatePipe],
})
export class OutsideFrameComponent {
  readonly url = input.required<string>();
  /** The page may neither lead the client elsewhere nor learn where it stands. */
  readonly isolated = input(false);

  private readonly frame = viewChild<ElementRef<HTMLIFrameElement>>('frame');
  protected readonly page = computed(() => pageAddress(this.url()));

  constructor() {
    // Set by hand: the scheme is checked here, and a binding would ask for blind trust instead.
    afterRenderEffect(() => {
      const frame = this.frame()?.nativeElement;
      const page = this.page();
      if (!frame || !page) return;
      if (this.isolated()) isolate(frame, page);
      frame.src = page.href;
    });
  }
}

function isolate(frame: HTMLIFrameElement, page: URL): void {
  frame.referrerPolicy = 'no-referrer';
  frame.sandbox.add('allow-scripts', 'allow-popups');
  // Outside pages need their own storage; a page of our own address would have ours.
  if (page.origin !== location.origin) frame.sandbox.add('allow-same-origin');
}
