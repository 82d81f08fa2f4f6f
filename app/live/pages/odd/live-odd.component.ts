import {
  afterRenderEffect,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  linkedSignal,
  WritableSignal,
} from '@angular/core';
import { formatOdd } from '../../../platform/base/figures/number-format';
import type { LiveMatchHeader } from '../../../platform/live/live-records';
import { BetPickService } from '../../../platform/offer/bet-pick.service';
import { fillTemplate, hasSpecifiers } from '../../../platform/offer/display-text';
import type { BetPick, BetPickGroup } from '../../../platform/offer/offer-records';
import { NO_SPECIAL_VALUE } from '../../../platform/offer/special-value';
import { TicketService } from '../../../platform/ticket/ticket.service';
import { reportFirstScreen } from '../../../shared/after-first-screen';
import { sizeOf } from '../../../shared/odds/odd-size';
import type { FollowedLiveMatch } from '../../state/followed-live-match';

const ODD_MARK_MS = 3000;

/** Shows for a moment that the price has gone up or down. */
interface OddMark {
  direction: 'off' | 'up' | 'down';
  moment?: Moment;
}

/** The marks that began in one task. One message can move a hundred odds: their marks share one timer. */
type Moment = WritableSignal<OddMark>[];

const noMark: OddMark = { direction: 'off' };
let current: Moment | undefined;

function begin(mark: WritableSignal<OddMark>): Moment {
  if (!current) {
    const moment = (current = []);
    queueMicrotask(() => (current = undefined));
    setTimeout(() => end(moment), ODD_MARK_MS);
  }
  current.push(mark);
  return current;
}

/** A mark that began later, for another match, stays. */
function end(moment: Moment): void {
  for (const mark of moment) if (mark().moment === moment) mark.set(noMark);
}

/**
 * The button of one live odd. It reads its odd from the feed itself, so that a changed price redraws only
 * this button. The component around it listens for `(click)`.
 */
@Component({ selector: 'tq-live-odd', templateUrl: './live-odd.component.html' })
export class LiveOddComponent {
  private readonly betPickService = inject(BetPickService);
  private readonly ticketService = inject(TicketService);

  readonly followed = input.required<FollowedLiveMatch>();
  readonly tipTypeCode = input.required<number>();
  readonly specValue = input.required<string>();
  readonly group = input.required<BetPickGroup>();
  /** Set on the match page. In lists the captions stand above the columns, and here for screen readers alone. */
  readonly showCaption = input(false);
  /** Puts the special value after the caption, or above the odd when there is none. */
  readonly displaySpecialValue = input(false);

  private readonly odd = computed(() =>
    this.followed().openOdd(this.tipTypeCode(), this.specValue()),
  );
  /** The moment counts from the first change, also when more follow. */
  private readonly mark: WritableSignal<OddMark> = linkedSignal<
    { match?: LiveMatchHeader; odd?: number },
    OddMark
  >({
    // A running match keeps its object.
    source: () => ({ match: this.followed().match(), odd: this.odd() }),
    computation: ({ match, odd }, previous) => {
      // When the match page shows another match, its odds are not changes of the former ones.
      if (!previous || match !== previous.source.match) return noMark;
      const before = previous.source.odd;
      if (odd === undefined || before === undefined || odd === before) return previous.value;
      const { moment = begin(this.mark) } = previous.value;
      return { direction: odd > before ? 'up' : 'down', moment };
    },
  });
  protected readonly texts = computed(() => {
    const { sport } = this.followed().match() ?? {};
    const key = `${this.tipTypeCode()}_${sport}`;
    const betPick = this.betPickService.getBetPickByKey(key, this.group().id);
    return {
      caption: this.fill(betPick?.caption),
      label: this.fill(betPick?.label),
      specialValue: this.displaySpecialValue() && this.describeValue(betPick),
    };
  });
  protected readonly isPicked = computed(() => {
    const match = this.followed().match();
    return (
      !!match &&
      this.ticketService.hasLiveBetPickCodeForMatch(
        match.matchCode,
        this.tipTypeCode(),
        this.specValue(),
      )
    );
  });

  constructor() {
    reportFirstScreen();
    const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
    // A message can move a hundred prices. If the template showed them, Angular would go down from the page
    // to each of these buttons through all that lies between, which takes as long as writing the prices.
    afterRenderEffect({ write: () => this.drawPrice(nativeElement.querySelector('button')!) });
  }

  private drawPrice(button: HTMLElement): void {
    const isLocked = this.followed().locked();
    const figure = (!isLocked && formatOdd(this.odd())) || '-';
    const isClosed = figure === '-';
    const state = this.mark().direction + (isClosed ? ' locked' : '');
    const pick = this.isPicked() ? ' active-odd' : '';
    const form = !this.showCaption() && this.texts().specialValue ? ' odd-btn--stacked' : '';
    button.className = `odd-btn live-odd ${state}${pick}${form}${sizeOf(figure)}`;
    // A tap on a closed odd still removes it from the ticket.
    button.ariaDisabled = isLocked || (isClosed && !this.isPicked()) ? 'true' : null;
    button.firstElementChild!.className = `odd-change ${state}`;
    button.lastElementChild!.firstChild!.nodeValue = figure;
  }

  /** Specifiers such as "from=1|to=15" are written for programs, so each pick has its own words for them. */
  private describeValue(betPick: BetPick | undefined): string {
    const value = this.specValue();
    if (hasSpecifiers(value)) return this.fill(betPick?.displaySpecifiers);
    return value === NO_SPECIAL_VALUE ? '' : value;
  }

  private fill(template: string | undefined): string {
    const { home = '', away = '', leagueName = '' } = this.followed().match() ?? {};
    return fillTemplate(template, this.specValue(), home, away, leagueName);
  }
}
