import {
  Component,
  computed,
  DestroyRef,
  inject,
  linkedSignal,
  signal,
  untracked,
  WritableSignal,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import {
  limitPeriods,
  limitTypes,
  type LimitPeriod,
  type LimitSavedReply,
  type LimitsReply,
  type LimitType,
  type UserLimit,
  type UserLimits,
} from '../../platform/account/limit-records';
import { UserLimitsService } from '../../platform/account/user-limits.service';
import { toClockTime, toFullDay } from '../../platform/base/figures/local-time';
import { NumberFormatPipe } from '../../platform/base/figures/number-format.pipe';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import { DialogService } from '../../shared/dialogs/dialog.service';
import { SelectTextDirective } from '../../shared/fields/select-text.directive';
import { UnsentTextsService } from '../../shared/fields/unsent-texts.service';
import { logNotLoaded } from '../../shared/load-state';
import { Loaded } from '../../shared/loaded';
import { NotLoadedComponent } from '../../shared/not-loaded/not-loaded.component';
import { playerText } from '../../shared/player-text';
import { readTypedLimit } from './typed-limit';

const icons: Record<LimitType, string> = {
  deposite: 'icon-wallet',
  betting: 'icon-ticket',
  losses: 'icon-losses',
};

const periodNames: Record<LimitPeriod, string> = {
  daily: 'profile_limits.daily',
  weekly: 'profile_limits.weekly',
  month: 'profile_limits.monthly',
};

/** Texts by field, whose key is the first letters of its type and period: "dw" = deposits in a week. */
type FieldTexts = Partial<Record<string, string>>;

const keyOf = ({ type, period }: Pick<UserLimit, 'type' | 'period'>): string => type[0] + period[0];

/** One sent text and what came back; no reply when the request has failed. */
interface Save {
  key: string;
  text: string;
  reply: LimitSavedReply | void;
}

@Component({
  selector: 'tq-user-limits',
  templateUrl: './user-limits.component.html',
  styleUrl: './user-limits.component.css',
  imports: [NotLoadedComponent, NumberFormatPipe, SelectTextDirective, TranslatePipe],
})
export class UserLimitsComponent {
  private readonly authStateService = inject(AuthStateService);
  private readonly userLimitsService = inject(UserLimitsService);
  private readonly dialogService = inject(DialogService);
  private readonly text = playerText();

  protected readonly sections = limitTypes;
  protected readonly icons = icons;
  protected readonly periods = limitPeriods;
  protected readonly periodNames = periodNames;
  protected readonly keyOf = keyOf;

  protected readonly reply = new Loaded<LimitsReply>(() => this.userLimitsService.getLimits());
  protected readonly limits = computed(() => {
    const reply = this.reply.get();
    return reply && this.userLimitsService.setUserLimits(reply.limits);
  });
  protected readonly openSection = signal<LimitType | undefined>(
    inject(ViewTypeService).isViewTypeDesktop() ? 'deposite' : undefined,
  );
  /**
   * The section in which the player typed last. Only its button can be pressed. With new limits it is one in which
   * he has typed something that he has not sent yet.
   */
  protected readonly enabledSection = linkedSignal<UserLimits | undefined, LimitType | undefined>({
    source: this.limits,
    computation: () =>
      untracked(() => limitTypes.find((section) => this.changedLimits(section).length > 0)),
  });
  /** What the player has typed since the limits were last shown. */
  private readonly typed: WritableSignal<FieldTexts> = signal(
    inject(UnsentTextsService).restore('limits', inject(DestroyRef), () => this.typed()) ?? {},
  );
  /** Those of his texts that are on their way to the operator. */
  private readonly sent = signal<FieldTexts>({});
  private lastMessage: Promise<unknown> = Promise.resolve();

  constructor() {
    this.reply.load();
  }

  protected toggle(section: LimitType): void {
    this.openSection.update((open) => (open === section ? undefined : section));
  }

  /**
   * Limits are whole units. Without points between the thousands: "200.000" with one digit less would be
   * read as 200.
   */
  protected textOf(limit: UserLimit): string {
    const value = limit.value === '0.00' ? '' : limit.value.replace(/\.00$/, '');
    return this.typed()[keyOf(limit)] ?? value;
  }

  protected setNewLimitValue(limit: UserLimit, text: string): void {
    this.typed.update((typed) => ({ ...typed, [keyOf(limit)]: text }));
    this.enabledSection.set(limit.type);
  }

  protected isSaving(section: LimitType): boolean {
    return this.periods.some((period) => this.sent()[keyOf({ type: section, period })]);
  }

  protected startOf({ startingFrom }: UserLimit): string {
    return startingFrom ? `${toClockTime(startingFrom)} ${toFullDay(startingFrom)}` : '';
  }

  /** Sends each changed limit of the section. What cannot be a limit is told and stays in its field. */
  protected async saveLimits(section: LimitType): Promise<void> {
    const faults: string[] = [];
    const saves: Promise<Save>[] = [];
    for (const limit of this.changedLimits(section)) {
      const meant = readTypedLimit(this.textOf(limit));
      if ('amount' in meant) saves.push(this.save(limit, meant.amount));
      else faults.push(this.text(meant.fault));
    }
    if (faults.length > 0) void this.tell(faults);
    if (saves.length > 0) await this.finish(await Promise.all(saves));
  }

  private changedLimits(section: LimitType): UserLimit[] {
    return Object.values(this.limits()?.[section] ?? {}).filter((limit) => {
      const text = this.typed()[keyOf(limit)];
      return text !== undefined && text !== limit.value && text !== this.sent()[keyOf(limit)];
    });
  }

  private async save(limit: UserLimit, amount: string): Promise<Save> {
    const [key, text] = [keyOf(limit), this.textOf(limit)];
    this.sent.update((sent) => ({ ...sent, [key]: text }));
    const reply = await this.userLimitsService
      .saveLimits(limit.period, limit.type, amount)
      .catch(logNotLoaded);
    return { key, text, reply };
  }

  /** A text whose request got no answer stays in its field and can be sent again. */
  private async finish(saves: Save[]): Promise<void> {
    for (const { key } of saves) this.sent.update((sent) => ({ ...sent, [key]: undefined }));
    // The player already knows that his session has ended.
    if (!this.authStateService.isAuthenticated()) return;
    await this.tell(saves.map(({ reply }) => reply?.message ?? this.text('account.no_answer')));
    const answered = saves.filter(({ reply }) => reply);
    for (const { key, text } of answered) {
      if (this.typed()[key] === text)
        this.typed.update((typed) => ({ ...typed, [key]: undefined }));
    }
    // The last reply also holds the changes before it.
    const newest = answered.at(-1)?.reply;
    if (newest) this.reply.set(newest);
  }

  /** One message after the other, each text once. */
  private tell(texts: string[]): Promise<unknown> {
    const message = [...new Set(texts)].join('\n');
    this.lastMessage = this.lastMessage.then(async () => {
      const header = this.text('limits.dialog_header');
      const alert = await this.dialogService.openAlert({ header, message, buttons: ['OK'] });
      await alert.onDidDismiss();
    });
    return this.lastMessage;
  }
}
