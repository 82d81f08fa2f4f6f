import { Component, computed, effect, ElementRef, inject, signal, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { forkJoin } from 'rxjs';
import {
  SelfExcludePeriodType,
  type SelfExcludeOption,
} from '../../platform/account/self-exclusion';
import { UserAccountPauseService } from '../../platform/account/user-account-pause.service';
import { UserDetailsService } from '../../platform/account/user-details.service';
import { UserFormValidators } from '../../platform/account/user-form-validators';
import { UserInfoService } from '../../platform/account/user-info.service';
import { UserService } from '../../platform/account/user.service';
import { cleanMarkup } from '../../platform/base/outside/clean-markup';
import { operatorNow } from '../../platform/base/requests/operator-time';
import { DialogService } from '../../shared/dialogs/dialog.service';
import { ClickOutsideDirective } from '../../shared/events/click-outside.directive';
import { hasFocusLeft } from '../../shared/events/has-focus-left';
import { Loaded } from '../../shared/loaded';
import { NotLoadedComponent } from '../../shared/not-loaded/not-loaded.component';
import { AccountPageComponent } from '../../shared/page-base/account-page.component';
import { ChosenDate, getDaysInMonth, getSelfExclusionDate, toMoment } from './exclusion-end';
import { SelfExcludeConfirmModalComponent } from './self-exclude-confirm-modal.component';

/** The parts of the end date, each with a list of its own. */
type Card = keyof ChosenDate;

const knownTypes: string[] = Object.values(SelfExcludePeriodType);
const yearsOffered = 5;
/** So many options at the end of the list exclude the player for long. No exclusion can be made shorter. */
const longOptions = 3;

const numbersFrom = (first: number, count: number): number[] =>
  Array.from({ length: count }, (_, place) => first + place);

/** Where the player excludes himself from play: for a period, until a date or for good. */
@Component({
  selector: 'tq-user-account-self-exclude',
  templateUrl: './user-account-self-exclude.component.html',
  styleUrls: ['../../shared/fields/radio-row.css', './user-account-self-exclude.component.css'],
  imports: [AccountPageComponent, ClickOutsideDirective, NotLoadedComponent, TranslatePipe],
})
export class UserAccountSelfExcludeComponent {
  private readonly translateService = inject(TranslateService);
  private readonly userAccountPauseService = inject(UserAccountPauseService);
  private readonly userService = inject(UserService);
  private readonly userDetailsService = inject(UserDetailsService);
  private readonly dialogService = inject(DialogService);

  protected readonly loaded = new Loaded(
    () =>
      forkJoin({
        periods: this.userAccountPauseService.getSelfExcludeOptions(),
        details: this.userService.getUserDetailsForm(),
        countries: this.userDetailsService.getListOfCountries(),
      }),
    this.translateService.onLangChange,
  );

  protected readonly player = toSignal(inject(UserInfoService).getUserInfoSubs());
  protected readonly isJMBG = UserFormValidators.isJMBG;

  protected readonly options = computed(() => {
    const offered = this.loaded.get()?.periods.sections?.[0]?.options ?? [];
    return offered.filter(({ type }) => knownTypes.includes(type));
  });
  protected readonly firstLongOption = computed(() => this.options().length - longOptions);
  protected readonly selectedSelfExcludeOption = signal<SelfExcludeOption | undefined>(undefined);
  protected readonly consentAccepted = signal(false);

  protected readonly cards: Card[] = ['day', 'month', 'year'];
  protected readonly openCard = signal<Card | undefined>(undefined);
  protected readonly date = signal<ChosenDate>({});

  private readonly statement = viewChild.required<ElementRef<HTMLElement>>('statement');
  private readonly statementText = toSignal<string, string>(
    this.translateService.stream('self_exclude.statement'),
    { initialValue: '' },
  );

  constructor() {
    this.loaded.load();
    effect(() => this.statement().nativeElement.replaceChildren(cleanMarkup(this.statementText())));
  }

  protected isSelected({ period, type }: SelfExcludeOption): boolean {
    const selected = this.selectedSelfExcludeOption();
    return selected?.type === type && selected.period === period;
  }

  protected changeSelfExcludeOption(option: SelfExcludeOption): void {
    this.selectedSelfExcludeOption.set(option);
  }

  protected isCustomDateSelected(): boolean {
    const selected = this.selectedSelfExcludeOption();
    return selected?.type === SelfExcludePeriodType.Date && selected.period === null;
  }

  protected updateCard(card: Card, action: 'toggle' | 'close'): void {
    const opens = action === 'toggle' && this.openCard() !== card;
    this.openCard.set(opens ? card : undefined);
  }

  protected closeBehind(event: FocusEvent): void {
    if (hasFocusLeft(event)) this.openCard.set(undefined);
  }

  /** What a list offers. Months count from 0. */
  protected entriesOf(card: Card): number[] {
    if (card === 'day') return numbersFrom(1, getDaysInMonth(this.date()));
    return card === 'month'
      ? numbersFrom(0, 12)
      : numbersFrom(new Date(operatorNow()).getFullYear(), yearsOffered);
  }

  /** Drops the chosen day when the month is too short for it. */
  protected choose(card: Card, value: number): void {
    const date = { ...this.date(), [card]: value };
    if (date.day && date.day > getDaysInMonth(date)) delete date.day;
    this.date.set(date);
    this.openCard.set(undefined);
  }

  protected isSelectedDateBeforeCurrentDate(): boolean {
    const end = toMoment(this.date());
    return end !== undefined && end.getTime() < operatorNow();
  }

  protected isSubmitDisabled(): boolean {
    if (!this.selectedSelfExcludeOption() || !this.consentAccepted()) return true;
    if (!this.isCustomDateSelected()) return false;
    return !toMoment(this.date()) || this.isSelectedDateBeforeCurrentDate();
  }

  /** The end is fixed now, however long the player thinks about the question. */
  protected openSelfExcludeModal(): void {
    const option = this.selectedSelfExcludeOption();
    if (!option || this.isSubmitDisabled()) return;
    void this.dialogService.openDialog({
      component: SelfExcludeConfirmModalComponent,
      componentProps: {
        selfExclusionDate: getSelfExclusionDate(option, this.date()),
        selfExcludeOptionType: option.type,
      },
      cssClass: 'custom-modal',
    });
  }
}
