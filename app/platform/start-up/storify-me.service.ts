import { Service } from '@angular/core';
import type { StoriesSettings } from '../base/configuration/global-config';
import { textOf } from '../base/configuration/settings';
import { loadScript } from '../base/outside/outside-scripts';
import { findStories, type StorifyMeProperties } from './stories';

/** Stories of an outside service. Some pages show them in place of their banner. */
@Service()
export class StorifyMeService {
  /** The script defines the element `storifyme-collection`. */
  loadStorifyMeScript(): void {
    void loadScript(textOf('storifyMeUrl'));
  }

  /** undefined for pages without stories. */
  getStorifyMeProperties(
    pageType: keyof StoriesSettings['widgets'],
  ): StorifyMeProperties | undefined {
    return findStories(pageType);
  }
}
