import { inject } from '@angular/core';
import { startWith } from 'rxjs';
import { ParametersService } from '../../platform/base/configuration/parameters.service';
import { isSwitchedOn } from '../../platform/base/configuration/settings';
import { ScriptLoaderService } from '../../platform/base/outside/script-loader.service';
import { lateService } from '../../shared/late-service';

/** The forms of these providers stand at once when their scripts are there before the player pays in. */
export function loadProviderScripts(): void {
  lateService(() =>
    import('../../platform/payments/allsecure.service').then((file) => file.AllSecureService),
  ).subscribe((service) => void service.loadAllSecureScript());
  if (!isSwitchedOn('OVIX_ENABLE_IPS_DEPOSIT')) return;
  lateService(() =>
    import('../../platform/payments/ips-payment.service').then((file) => file.IpsPaymentService),
  ).subscribe((service) => void service.loadIPSScript());
}

/** The same for Monri, as soon as the operator switches him on. */
export function followMonri(): void {
  const scriptLoaderService = inject(ScriptLoaderService);
  inject(ParametersService)
    .coParametersUpdated.pipe(startWith(undefined))
    .subscribe(() => {
      if (isSwitchedOn('OVIX_ENABLE_MONRI')) void scriptLoaderService.loadMonriScript();
    });
}
