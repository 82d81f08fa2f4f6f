import { GlobalConfig } from '../platform/base/global-config';

/** Whether changing pages is animated. Read it once, when a component that holds pages is created. */
export const hasNavigationAnimations = (): boolean =>
  GlobalConfig.icParams['enableNavigationAnimations'] === 'true';
