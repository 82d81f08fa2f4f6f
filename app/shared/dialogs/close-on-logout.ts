import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { AuthStateService } from '../../platform/base/session/auth-state.service';

/** Closes the dialog around the component when the player's session ends, also from elsewhere. */
export function closeOnLogout(): void {
  const dialog = inject(IonModalToken, { optional: true });
  inject(AuthStateService)
    .ended.pipe(takeUntilDestroyed())
    .subscribe(() => void dialog?.dismiss());
}
