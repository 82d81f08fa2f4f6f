import type { StoriesSettings } from '../base/configuration/global-config.ts';
import { settingOf, textOf } from '../base/configuration/settings.ts';

export interface StorifyMeProperties {
  storifyMeAccount: string;
  storifyMeWidget: string;
  storifyMeEnv: string;
  storifyMeUrl: string;
}

/** The stories that a page shows in place of its banners. undefined for pages without stories. */
export function findStories(
  pageType: keyof StoriesSettings['widgets'],
): StorifyMeProperties | undefined {
  const [storifyMeUrl, stories] = [textOf('storifyMeUrl'), settingOf('stories')];
  const widget = stories?.widgets[pageType];
  if (!storifyMeUrl || !stories || !widget) return undefined;
  return {
    storifyMeAccount: stories.account,
    storifyMeWidget: widget,
    storifyMeEnv: stories.environment,
    storifyMeUrl,
  };
}
