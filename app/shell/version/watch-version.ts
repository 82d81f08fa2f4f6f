import { inject } from '@angular/core';
import { lateService } from '../../shared/late-service';
import { UtilsService } from '../../shared/platform-checks/utils.service';

/** Only the Android app has to be updated by its player. */
export function watchVersion(): void {
  const utilsService = inject(UtilsService);
  if (!utilsService.isNative() || !utilsService.isPlatformAndroid()) return;
  lateService(() => import('./version.service').then((file) => file.VersionService)).subscribe(
    (service) => service.initVersionUpdate(),
  );
}
