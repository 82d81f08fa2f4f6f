import { inject } from '@angular/core';
import { UtilsService } from '../../shared/platform-checks/utils.service';

/** With this class, operators give the amounts of jackpots a look of their own on Android. */
export const amountsClass = (): string =>
  inject(UtilsService).isPlatformAndroid() ? 'jackpot-banner--amounts-apk' : '';
