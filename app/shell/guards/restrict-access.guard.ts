import { CanActivateFn } from '@angular/router';
import { GlobalConfig } from '../../platform/base/configuration/global-config';

export const RestrictAccessGuard: CanActivateFn = () => !GlobalConfig.restrictAccess;
