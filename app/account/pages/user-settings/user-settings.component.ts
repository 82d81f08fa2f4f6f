import { Component, computed, inject, input, signal } from '@angular/core';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import type { UserDetails } from '../../../platform/account/player-records';
import type { ContactConsent } from '../../../platform/account/settings-records';
import { SettingsService } from '../../../platform/account/settings.service';
import type { OvixResponse } from '../../../platform/base/requests/ovix-response';
import { takeTurns } from '../../../platform/base/requests/take-turns';
import { DialogService } from '../../../shared/dialogs/dialog.service';
import { Loaded } from '../../../shared/loaded';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import { VibrationService } from '../../../shared/vibration/vibration.service';
import { PushSettingsService, type PushSetting, type PushSettings } from './push-settings.service';

const pushRows: { setting: PushSetting; text: string }[] = [
  { setting: 'betting', text: 'profile_settings.notification.betting' },
  { setting: 'deposits', text: 'profile_settings.notification.deposit' },
  { setting: 'results', text: 'profile_settings.notification.results' },
  { setting: 'promotions', text: 'ft_pushNotification_enabled' },
];

type Contacts = Record<ContactConsent, boolean>;

const allOff: PushSettings = { betting: false, deposits: false, results: false, promotions: false };

/** What the operator may tell the player, and on which way; vibration and start page. */
@Component({
  selector: 'tq-user-settings',
  templateUrl: './user-settings.component.html',
  styleUrl: './user-settings.component.css',
  imports: [NotLoadedComponent, TranslatePipe],
})
export class UserSettingsComponent {
  private readonly router = inject(Router);
  private readonly settingsService = inject(SettingsService);
  private readonly pushSettingsService = inject(PushSettingsService);
  private readonly dialogService = inject(DialogService);
  protected readonly vibrationService = inject(VibrationService);

  /** The player's details, which the page loads. They say on which ways he may be told something. */
  readonly details = input.required<Loaded<UserDetails | null>>();

  protected readonly hasPushMessages = this.pushSettingsService.hasMessages;
  protected readonly pushRows = pushRows.filter(
    ({ setting }) => this.hasPushMessages || setting === 'promotions',
  );
  /** What the switches show. It is ahead of the operator while a change is on its way. */
  protected readonly pushSettings = new Loaded(() => this.readPush());
  protected readonly allNotification = computed(() =>
    Object.values(this.pushSettings.get() ?? allOff).some(Boolean),
  );
  /** Changes that the operator has not answered yet, in their order. */
  private readonly sentContacts = signal<Partial<Contacts>[]>([]);
  protected readonly contacts = computed(
    () => Object.assign({}, this.details().get(), ...this.sentContacts()) as Contacts,
  );
  protected readonly vibrationToggle = computed(() => this.vibrationService.isVibrationEnabled());

  /** One change after the other, so that an older choice never overtakes a newer one. */
  private readonly inTurn = takeTurns();
  private waitingChanges = 0;

  constructor() {
    // After a reload this page may be faster than the start, which reads the setting too.
    void this.vibrationService.initVibrationSettings();
    this.willEnter();
  }

  /** Reads again what may have changed on another device, or in the settings of the browser. */
  willEnter(): void {
    this.pushSettings.load();
  }

  protected changeNotificationStatus(setting: PushSetting): void {
    this.changePush({ [setting]: !this.pushSettings.get()?.[setting] });
  }

  protected openNotificationDialog(): void {
    const on = !this.allNotification();
    this.changePush({ betting: on, deposits: on, results: on, promotions: on });
  }

  protected changeSMSStatus(): void {
    this.changeContact('smsNotification', (on) =>
      this.settingsService.updateSMSNotificationStatus(on),
    );
  }

  protected changeEmailStatus(): void {
    this.changeContact('emailNotification', (on) =>
      this.settingsService.updateEmailNotificationStatus(on),
    );
  }

  protected changePhoneCallStatus(): void {
    this.changeContact('acceptPhoneCalls', (on) =>
      this.settingsService.updatePhoneCallNotificationStatus(on),
    );
  }

  protected changeVibrationOnOff(): void {
    const on = !this.vibrationToggle();
    this.vibrationService.saveUserVibrationSettings(on);
    if (on) void this.vibrationService.vibrateSuccess();
  }

  protected openHomePageSelectionModal(): void {
    const file = import('../../profile/home-page-selection/home-page-selection.component');
    void this.dialogService.openDialog({
      page: this.router.url,
      component: file.then(({ HomePageSelectionComponent }) => HomePageSelectionComponent),
      componentProps: { type: 'favorite-game' },
      cssClass: 'custom-modal',
      backdropDismiss: false,
    });
  }

  private async readPush(): Promise<PushSettings> {
    const stored = await this.inTurn(() => this.pushSettingsService.read());
    return (this.waitingChanges > 0 && this.pushSettings.get()) || stored;
  }

  private changePush(change: Partial<PushSettings>): void {
    this.pushSettings.set({ ...allOff, ...this.pushSettings.get(), ...change });
    this.waitingChanges++;
    this.store(async () => {
      const stored = await this.pushSettingsService.change(change).finally(() => {
        this.waitingChanges--;
      });
      // A switch whose change was not stored goes back.
      if (this.waitingChanges === 0) this.pushSettings.set(stored);
    });
  }

  private changeContact(
    consent: ContactConsent,
    send: (on: boolean) => Promise<OvixResponse>,
  ): void {
    const on = !this.contacts()[consent];
    const change = { [consent]: on };
    this.sentContacts.update((sent) => [...sent, change]);
    this.store(async () => {
      const reply = await send(on).catch(() => undefined);
      const isStored = reply?.ovixResponseStatus === 'OK';
      const details = this.details();
      const known = details.get();
      if (isStored && known) details.set({ ...known, ...change });
      if (!isStored) this.pushSettingsService.tell(reply?.message);
      this.sentContacts.update((sent) => sent.slice(1));
      // Details that are on their way may be older than the change. And when its answer is lost, only the
      // operator knows whether he has stored it.
      if (!reply || details.isLoading()) details.load();
    });
  }

  private store(step: () => Promise<void>): void {
    // Only a step whose player has logged out meanwhile fails.
    this.inTurn(step).catch(() => undefined);
  }
}
