import { Service } from '@angular/core';
import { GlobalConfig, StoriesSettings } from '../base/global-config';
import { loadScript } from './outside-scripts';

export interface StorifyMeProperties {
  storifyMeAccount: string;
  storifyMeWidget: string;
  storifyMeEnv: string;
  storifyMeUrl: string;
}

/** Stories of an outside service. Some pages show them in place of their banner. */
@Service()
export class StorifyMeService {
  /** The script defines the element `storifyme-collection`. */
  loadStorifyMeScript(): void {
    void loadScript(GlobalConfig.properties.storifyMeUrl);
  }

  /** undefined for pages without stories. */
  getStorifyMeProperties(
    pageType: keyof StoriesSettings['widgets'],
  ): StorifyMeProperties | undefined {
    const { storifyMeUrl, stories } = GlobalConfig.properties;
    const widget = stories?.widgets[pageType];
    if (!storifyMeUrl || !stories || !widget) return undefined;
    return {
      storifyMeAccount: stories.account,
      storifyMeWidget: widget,
      storifyMeEnv: stories.environment,
      storifyMeUrl,
    };
  }
}
