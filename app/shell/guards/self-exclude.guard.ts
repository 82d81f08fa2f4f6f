/*
 * Lets the player open self-exclusion when the setting is on and his registration status is
 * exactly null. Otherwise it answers false, which cancels the navigation without leading
 * elsewhere.
 */
import { inject } from '@angular/core';
import { CanActivateFn } from '@angular/router';
import { UserInfoService } from '../../platform/account/user-info.service';
import { isOn } from '../../platform/base/configuration/settings';

/** Self-exclusion needs a finished registration. */
export const SelfExcludeGuard: CanActivateFn = async () => {
  if (!isOn('self_exclude_enable')) return false;
  // inject() works here because no await comes before it. Without a player the status is
  // undefined, which is not null, so the page stays closed.
  const player = await inject(UserInfoService).getIUserInfo();
  return player?.registrationStatus === null;
};
