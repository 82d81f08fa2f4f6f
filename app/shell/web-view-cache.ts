import { inject } from '@angular/core';
import { hasAnyText } from '../platform/base/configuration/settings';
import { NativeBridge } from '../platform/native/native-bridge';
import { UtilsService } from '../shared/platform-checks/utils.service';

/** Empties the cache of the iOS app when the operator wants that at each start. */
export function clearWebViewCache(): void {
  if (!hasAnyText('iosClearCacheOnInit') || !inject(UtilsService).isIosApplication()) return;
  inject(NativeBridge)
    .clearWebViewCache()
    .then(() => console.log('WebView cache cleared successfully!'))
    .catch((error: unknown) => console.error('Error clearing WebView cache:', error));
}
