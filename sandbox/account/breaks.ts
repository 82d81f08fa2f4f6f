import type {
  PauseRequest,
  SelfExclusionRequest,
} from '../../app/platform/account/account-requests.ts';
import type { AccountPauseState } from '../../app/platform/account/player-records.ts';
import {
  endOfBreak,
  SelfExcludePeriodType,
  type SelfExcludeOptions,
} from '../../app/platform/account/self-exclusion.ts';
import type { Configuration } from '../../app/platform/base/configuration/global-config.ts';
import type { OvixResponse } from '../../app/platform/base/requests/ovix-response.ts';
import type { Operator } from '../operator.ts';
import { Refusal, type Call } from '../server/api.ts';
import type { Clock } from '../server/clock.ts';
import { number, optional, text } from '../server/fields.ts';
import { inLanguage, moment, type Localised } from '../server/localised.ts';
import { accepted, refused } from '../server/replies.ts';
import type { Player, Players } from './players.ts';

const { Hour, Day, Month, Permanent, Date: OwnDate } = SelfExcludePeriodType;

const options: { period: number | null; type: SelfExcludePeriodType; label: Localised }[] = [
  { period: 24, type: Hour, label: { sr: 'sata', en: 'hours' } },
  { period: 7, type: Day, label: { sr: 'dana', en: 'days' } },
  { period: 1, type: Month, label: { sr: 'mesec', en: 'month' } },
  { period: 6, type: Month, label: { sr: 'meseci', en: 'months' } },
  {
    period: null,
    type: OwnDate,
    label: { sr: 'Do datuma po izboru', en: 'Until a date of your choice' },
  },
  { period: null, type: Permanent, label: { sr: 'Trajno', en: 'Permanently' } },
];

/** The client offers less, and whoever wants more can exclude himself permanently. */
const longestYears = 10;

const restricted: Localised = {
  sr: 'Odavde ne možete ni da se kladite, ni da igrate, ni da uplaćujete.',
  en: 'From here, you can neither bet nor play nor pay in.',
};

/** Breaks from play: those that players choose, and those that the operator orders. */
export class Breaks {
  private readonly players: Players;
  private readonly clock: Clock;
  private readonly configuration: Configuration;

  constructor(players: Players, clock: Clock, configuration: Configuration) {
    this.players = players;
    this.clock = clock;
    this.configuration = configuration;
  }

  /** What somebody is told who may neither bet nor play nor pay in now. Whoever plays for fun may be a visitor. */
  findReason(player: Player | null): Localised | undefined {
    if (this.configuration.restrictAccess) return restricted;
    return player ? this.textFor(player) : undefined;
  }

  /** What the player is told during a break. */
  textFor({ pause, exclusion }: Player): Localised | undefined {
    if (pause !== null) return pause;
    if (!exclusion) return undefined;
    const { until } = exclusion;
    return until === null || until > this.clock.now() ? excluded(until) : undefined;
  }

  /** Begins a break, or makes the running one longer. Nobody can make it shorter. */
  begin({ uuid }: Player, until: number | null, language: string): OvixResponse {
    const running = this.players.get(uuid).exclusion;
    if (until !== null && until <= this.clock.now())
      return refused(inLanguage(inThePast, language));
    // The end of a very long period is later than any date can be: it is NaN, which is not smaller than anything.
    if (until !== null && !(until <= this.latestEnd())) {
      return refused(inLanguage(tooFar, language));
    }
    if (running && (running.until === null || (until !== null && until < running.until))) {
      return refused(inLanguage(notShorter(running.until), language));
    }
    this.change(uuid, { until });
    return accepted(inLanguage(excluded(until), language));
  }

  /** The clients of a player read his record again when his break is over. */
  endThoseOver(): void {
    for (const uuid of this.players.excludedUntil(this.clock.now())) {
      this.change(uuid, null);
    }
  }

  private latestEnd(): number {
    const now = new Date(this.clock.now());
    return now.setFullYear(now.getFullYear() + longestYears);
  }

  private change(uuid: string, exclusion: Player['exclusion']): void {
    this.players.change(uuid, (player) => (player.exclusion = exclusion));
    // A break takes gifts and invitations to play off the screen, and its end brings them back.
    this.players.tell(uuid, { kind: 'gifts' });
    this.players.tell(uuid, { kind: 'notification' });
  }
}

export function breaksDomain(operator: Operator): void {
  const { api, clock } = operator;
  const { breaks, players } = operator.accounts;
  operator.every(1000, () => breaks.endThoseOver());

  /** The break from play that runs now. Null without one. */
  api.get('/ovix/account/pause', (call): AccountPauseState | null => {
    const message = breaks.textFor(players.caller(call));
    return message ? { isPaused: true, message: inLanguage(message, call.language) } : null;
  });
  /** Begins a break from play. Its length is a number of units, as the configuration names them. */
  api.post<PauseRequest>('/ovix/account/pause', (call): OvixResponse => {
    const player = players.caller(call);
    const type = typeOf(call);
    const period = Number(optional(text, call.body, 'value'));
    if (type !== Permanent && !(period > 0)) throw new Refusal(400, 'This is no period');
    const end = type === Permanent ? null : endOfBreak(new Date(clock.now()), period, type);
    return breaks.begin(player, end && end.getTime(), call.language);
  });

  /** The breaks that a player can choose. */
  api.get('/ovix/account/self-exclusion', ({ language }): SelfExcludeOptions => {
    const translated = options.map((one) => ({ ...one, label: inLanguage(one.label, language) }));
    return { sections: [{ options: translated }] };
  });
  /** Begins a break from play that ends at a certain time, or never. */
  api.post<SelfExclusionRequest>('/ovix/account/self-exclusion', (call): OvixResponse => {
    const player = players.caller(call);
    const end = optional(number, call.body, 'end') ?? null;
    if ((typeOf(call) === Permanent) !== (end === null)) {
      throw new Refusal(400, 'Only a permanent exclusion has no end');
    }
    return breaks.begin(player, end, call.language);
  });
}

function typeOf({ body }: Call): SelfExcludePeriodType {
  const name = text(body, 'type');
  const type = Object.values(SelfExcludePeriodType).find((known) => known === name);
  if (!type) throw new Refusal(400, `No period of the type "${name}"`);
  return type;
}

const excluded = (until: number | null): Localised =>
  until === null
    ? {
        sr: 'Trajno ste isključeni iz igre. Isplata je moguća u svakom trenutku.',
        en: 'You are excluded from play permanently. You can withdraw your money at any time.',
      }
    : {
        sr: `Isključeni ste iz igre do ${moment(until)['sr']}. Isplata je moguća u svakom trenutku.`,
        en: `You are excluded from play until ${moment(until)['en']}. You can withdraw your money at any time.`,
      };

const inThePast: Localised = {
  sr: 'Izaberite kraj koji tek dolazi. Ništa nije promenjeno.',
  en: 'Choose an end that is still to come. Nothing was changed.',
};

const tooFar: Localised = {
  sr: `Izaberite kraj u narednih ${longestYears} godina, ili se isključite trajno. Ništa nije promenjeno.`,
  en: `Choose an end within the next ${longestYears} years, or exclude yourself permanently. Nothing was changed.`,
};

const notShorter = (until: number | null): Localised => ({
  sr: `${excluded(until)['sr']} Kraći period nije moguć.`,
  en: `${excluded(until)['en']} A shorter period is not possible.`,
});
