import { Location } from '@angular/common';
import { inject } from '@angular/core';
import { Platform } from '@ionic/angular/platform';
import { NativeBridge } from '../../platform/native/native-bridge';
import { WayBackService } from '../../shared/links/way-back.service';

/**
 * Below dialogs and menus, which the key closes first. Above the kit's own step, which would open the page before as
 * a new one, so that the next press leads forward again.
 */
const priority = 10;

/** In the Android app, the Back key does what Back does in a browser. On the first page it leaves the app. */
export function followBackKey(): void {
  const location = inject(Location);
  const nativeBridge = inject(NativeBridge);
  const wayBackService = inject(WayBackService);
  inject(Platform).backButton.subscribeWithPriority(priority, () => {
    if (wayBackService.hasPageBehind()) location.back();
    else void nativeBridge.minimizeApp();
  });
}
