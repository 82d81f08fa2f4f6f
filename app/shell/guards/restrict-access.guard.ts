import { CanActivateFn } from '@angular/router';
import { GlobalConfig } from '../../platform/base/global-config';

export const RestrictAccessGuard: CanActivateFn = () => !GlobalConfig.restrictAccess;
