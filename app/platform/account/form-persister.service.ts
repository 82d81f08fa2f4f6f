import { inject, Service } from '@angular/core';
import type { FormGroup } from '@angular/forms';
import { tabStorage } from '../base/storage/browser-storage';
import type { TabKey } from '../base/storage/stored-keys';
import type { UserInfo } from './player-records';
import { UserInfoService } from './user-info.service';

const secondStep = 'REGISTER_SECOND_STEP';
type FormName = 'REGISTER' | typeof secondStep;
/** These fields are never stored, in no form. */
const secrets = ['password', 'rePassword', 'personalNumber', 'dateOfBirth', 'gender'];

/** Keeps half-filled forms, field by field, until the tab is closed: others may use the same browser. */
@Service()
export class FormPersisterService {
  private player: UserInfo | null = null;

  constructor() {
    inject(UserInfoService)
      .getUserInfoSubs()
      .subscribe((player) => {
        // When a session ends, the open form closes a little later and still belongs to its player.
        if (!player) return;
        this.player = player;
        if (player.registrationStatus === null) this.clear(secondStep);
      });
  }

  fillReactiveForm(key: FormName, form: FormGroup): void {
    try {
      form.patchValue(JSON.parse(tabStorage.getItem(this.place(key)) ?? '{}') as object);
    } catch {
      // The text under this key is not from us, so it counts as nothing stored.
    }
  }

  persistReactiveForm(key: FormName, form: FormGroup): void {
    // After its success, this form saves once more while it closes. That must not be stored again.
    if (key === secondStep && (this.player?.registrationStatus ?? null) === null) return;
    const values = Object.entries(form.getRawValue() as Record<string, unknown>);
    const kept = values.filter(([field]) => !secrets.includes(field));
    tabStorage.setItem(this.place(key), JSON.stringify(Object.fromEntries(kept)));
  }

  clear(key: FormName): void {
    tabStorage.removeItem(this.place(key));
  }

  /** The second step is stored for each player, since several can use the same browser. */
  private place(key: FormName): TabKey {
    return key === secondStep ? `${key}-${this.player?.uuid ?? ''}` : key;
  }
}
