import {
  afterNextRender,
  Component,
  ElementRef,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import type { StoriesSettings } from '../../platform/base/global-config';
import { loadScript } from '../../platform/start-up/outside-scripts';
import { StorifyMeService } from '../../platform/start-up/storify-me.service';

/** The place of a page's stories. The outside service draws them, once its script is there. */
@Component({
  selector: 'tq-storifyme',
  template: `<div #wrapper id="storify-me-wrapper" [class.waiting]="isWaiting()"></div>`,
  styles: `
    /* Odds below must not move away under a finger when the stories come. */
    .waiting {
      min-height: 108px;
    }
  `,
})
export class StorifymeComponent {
  private readonly storifyMeService = inject(StorifyMeService);

  readonly pageType = input.required<keyof StoriesSettings['widgets']>();

  protected readonly isWaiting = signal(true);
  private readonly wrapper = viewChild.required<ElementRef<HTMLElement>>('wrapper');

  constructor() {
    afterNextRender(() => void this.showCollection().then(() => this.isWaiting.set(false)));
  }

  private async showCollection(): Promise<void> {
    const settings = this.storifyMeService.getStorifyMeProperties(this.pageType());
    if (!settings) return;
    const collection = document.createElement('storifyme-collection');
    collection.setAttribute('account', settings.storifyMeAccount);
    collection.setAttribute('widget', settings.storifyMeWidget);
    collection.setAttribute('env', settings.storifyMeEnv);
    this.wrapper().nativeElement.replaceChildren(collection);
    // The start-up asks for the same script; it is loaded once.
    await loadScript(settings.storifyMeUrl);
  }
}
