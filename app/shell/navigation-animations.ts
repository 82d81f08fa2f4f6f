import { GlobalConfig } from '../platform/base/global-config';

/** Whether page changes are animated; a screen that holds pages asks once, when it is created. */
export const hasNavigationAnimations = (): boolean =>
  GlobalConfig.icParams['enableNavigationAnimations'] === 'true';
