import { CanActivateFn } from '@angular/router';
import { GlobalConfig } from '../../platform/start-up/global-config';

export const RestrictAccessGuard: CanActivateFn = () => !GlobalConfig.restrictAccess;
