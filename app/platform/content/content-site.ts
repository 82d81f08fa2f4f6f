import { textOf } from '../base/configuration/settings';

/** Without a content site there is no help, no terms and no promotions, and nothing may lead there. */
export const hasContentSite = (): boolean => textOf('contentSiteUrl') !== '';
