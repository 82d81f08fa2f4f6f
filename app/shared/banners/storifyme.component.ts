import { afterNextRender, Component, ElementRef, inject, input, viewChild } from '@angular/core';
import type { StoriesSettings } from '../../platform/base/configuration/global-config';
import { loadScript } from '../../platform/base/outside/outside-scripts';
import { StorifyMeService } from '../../platform/start-up/storify-me.service';

/** The place of a page's stories. The script of an outside service draws them. */
@Component({
  selector: 'tq-storifyme',
  template: `<div #wrapper id="storify-me-wrapper" class="stories-to-come"></div>`,
})
export class StorifymeComponent {
  private readonly storifyMeService = inject(StorifyMeService);

  readonly pageType = input.required<keyof StoriesSettings['widgets']>();

  private readonly wrapper = viewChild.required<ElementRef<HTMLElement>>('wrapper');

  constructor() {
    afterNextRender(() => void this.showCollection());
  }

  private async showCollection(): Promise<void> {
    const wrapper = this.wrapper().nativeElement;
    const settings = this.storifyMeService.getStorifyMeProperties(this.pageType());
    if (!settings) return;
    const collection = document.createElement('storifyme-collection');
    collection.setAttribute('account', settings.storifyMeAccount);
    collection.setAttribute('widget', settings.storifyMeWidget);
    collection.setAttribute('env', settings.storifyMeEnv);
    wrapper.replaceChildren(collection);
    // Start-up may load the same script. `loadScript` loads it only once.
    await loadScript(settings.storifyMeUrl);
    wrapper.classList.remove('stories-to-come');
  }
}
