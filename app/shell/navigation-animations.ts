import { isOn } from '../platform/base/configuration/settings';

/** Whether changing pages is animated. Read it once, when a component that holds pages is created. */
export const hasNavigationAnimations = (): boolean => isOn('enableNavigationAnimations');
