import { Service } from '@angular/core';
import { textOf } from '../base/settings';
import type { StoriesSettings } from '../base/global-config';
import { loadScript } from './outside-scripts';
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
