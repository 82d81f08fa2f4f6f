import { DestroyRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { catchError, delayWhen, map, Observable, of, switchMap } from 'rxjs';
import { BlinkingService } from '../../platform/account/blinking.service';
import { FormPersisterService } from '../../platform/account/form-persister.service';
import { UserInfoService } from '../../platform/account/user-info.service';
import { UserService } from '../../platform/account/user.service';
import { retryBriefly } from '../../platform/base/requests/retry-pause';
import type { FinishRegistrationForm } from './finish-registration-form';

const formKey = 'REGISTER_SECOND_STEP';

/**
 * Fills the form with what the player has entered in an earlier visit, and with what the operator knows of him.
 * Emits when that has happened. What is entered now is kept for the next visit.
 */
export function fillInKnownDetails(form: FinishRegistrationForm): Observable<void> {
  const formPersisterService = inject(FormPersisterService);
  const userService = inject(UserService);
  // The entries are stored by player.
  const restored = inject(UserInfoService)
    .getIUserInfo()
    .then(() => form.restore((group) => formPersisterService.fillReactiveForm(formKey, group)));
  inject(DestroyRef).onDestroy(() => formPersisterService.persistReactiveForm(formKey, form.group));
  return inject(BlinkingService)
    .getBlinkingCustomerId()
    .pipe(
      switchMap((id) => {
        if (id) form.customerId = id;
        return userService.getUserDetailsForm().pipe(
          retryBriefly(),
          // Without the stored record the player enters everything himself.
          catchError(() => of(null)),
          // What the operator knows counts more than what was typed and never sent.
          delayWhen(() => restored),
        );
      }),
      map((record) => {
        if (record) form.fillIn(record);
      }),
      takeUntilDestroyed(),
    );
}
