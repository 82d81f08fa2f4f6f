import {
  afterNextRender,
  Component,
  ElementRef,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import type { StoriesSettings } from '../../platform/base/configuration/global-config';
import { loadScript } from '../../platform/base/outside/outside-scripts';
import { StorifyMeService } from '../../platform/start-up/storify-me.service';

/** The place of a page's stories. The script of an outside service draws them. */
@Component({
  selector: 'tq-storifyme',
  template: `<div #wrapper id="storify-me-wrapper" [class.waiting]="isWaiting()"></div>`,
  styles: `
    /* Reserves room, so that the odds below do not move under the player's finger
       when the stories appear. */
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
    // Start-up may load the same script. `loadScript` loads it only once.
    await loadScript(settings.storifyMeUrl);
  }
}
