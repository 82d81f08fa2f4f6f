import { inject } from '@angular/core';
import { CanActivateFn } from '@angular/router';
import { UserInfoService } from '../../platform/account/user-info.service';
import { GlobalConfig } from '../../platform/base/global-config';

/** Self-exclusion needs a finished registration. */
export const SelfExcludeGuard: CanActivateFn = async () => {
  if (GlobalConfig.icParams['self_exclude_enable'] !== 'true') return false;
  const player = await inject(UserInfoService).getIUserInfo();
  return player?.registrationStatus === null;
};
