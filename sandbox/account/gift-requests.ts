import type { GiftActivation } from '../../app/platform/account/account-requests.ts';
import type { Gift, GiftBonus, GiftsReply } from '../../app/platform/account/gift-records.ts';
import { calculateBonus, isActivationHeld } from '../../app/platform/account/gift-rules.ts';
import type { OvixResponse } from '../../app/platform/base/requests/ovix-response.ts';
import { isOn } from '../../app/platform/base/configuration/settings.ts';
import { toUrlSegment } from '../../app/platform/base/page/url-segment.ts';
import { type FreeSpins, spinsOf } from '../casino/free-spins.ts';
import type { Operator } from '../operator.ts';
import type { Call } from '../server/api.ts';
import { optional, record, text } from '../server/fields.ts';
import { inLanguage, type Localised } from '../server/localised.ts';
import { accepted, refused } from '../server/replies.ts';
import { escape, standInPage } from '../server/stand-in-page.ts';
import { toHundredths } from './balances.ts';
import { configurationFor } from '../start-up/configuration.ts';
import type { GrantedGift, OpenGift } from './gifts.ts';
import type { Player } from './players.ts';

const hour = 3_600_000;

const refusals = {
  unknown: { sr: 'Ovaj poklon više ne važi.', en: 'This gift is no longer valid.' },
  settled: { sr: 'Ovaj poklon je već aktiviran.', en: 'This gift is activated already.' },
  unverified: {
    sr: 'Potvrdite identitet da biste koristili ovaj poklon.',
    en: 'Verify your identity to use this gift.',
  },
  deposit: {
    sr: 'Poslednja uplata je premala za ovaj bonus.',
    en: 'Your last deposit is too small for this bonus.',
  },
  bonus: { sr: 'Izaberite jedan od bonusa.', en: 'Choose one of the bonuses.' },
} satisfies Record<string, Localised>;

/** What players do with their gifts. */
class GiftRequests {
  private readonly operator: Operator;
  private readonly refusals: string[] = [];

  constructor(operator: Operator) {
    this.operator = operator;
  }

  refuseNext(reason: string): void {
    this.refusals.push(reason);
  }

  /** The gifts of the player, in the order in which they are shown. */
  list(call: Call): Gift[] {
    const { configuration } = this.operator;
    const { outsidePages = [] } = configurationFor(call.headers, configuration).properties;
    const partner = URL.parse(outsidePages[0])?.origin ?? '';
    return this.openTo(call).map(({ gift: { isFor, spins, ...gift } }) => ({
      ...gift,
      ...placesToday(this.operator, isFor),
      targetUrl: gift.targetUrl?.replace('PARTNER', partner) ?? null,
      promoUrl: gift.promoUrl?.replace('PARTNER', partner),
      ...(spins && this.placeOf(spins, call.language)),
    }));
  }

  /**
   * The number for the gift buttons, and the promotions that the client shows to the player after each login, until
   * he has activated them.
   */
  summary(call: Call): GiftsReply {
    const open = this.openTo(call);
    return {
      state: { count: open.length, active: open.some(({ isSeen }) => !isSeen) },
      promotions: open
        .filter(({ gift, isPromotion }) => isPromotion && gift.status === 'GRANTED')
        .map(({ gift }) => gift),
    };
  }

  activate(call: Call<GiftActivation>): OvixResponse {
    const bonusId = optional(text, call.body, 'bonusId');
    return this.answer(call, (gift, player) => {
      const bonus = chosenBonus(gift, bonusId);
      const reason = this.findReasonNotToActivate(gift, player, bonus);
      // The same request comes again when its first answer got lost, perhaps after the free spins were started.
      if (!reason && gift.status === 'GRANTED') this.pay(gift, player, bonus);
      return reason;
    });
  }

  startSpins(call: Call): OvixResponse {
    const { gifts } = this.operator.accounts;
    return this.answer(call, ({ bonuses, spins, status, uuid }, player) => {
      if (this.isHeld(player)) return refusals.unverified;
      // The same request comes again when its first answer got lost.
      if (spins) return undefined;
      const started = spinsOf(bonuses);
      if (status !== 'ACTIVATED' || !started) return refusals.unknown;
      gifts.change(uuid, { status: 'USED', spins: started });
      return undefined;
    });
  }

  /** The game in which free spins wait, for the player and for the client. */
  private placeOf({ gid, left }: FreeSpins, language: string): Partial<Gift> {
    const game = this.operator.lobbyContent.find(gid)?.game;
    if (!game) return {};
    const { gameName, provider } = game;
    const text = {
      sr: `Čekaju Vas u igri ${gameName}. Preostalo: ${left}.`,
      en: `They wait for you in ${gameName}. Left: ${left}.`,
    };
    return {
      description: inLanguage(text, language),
      targetUrl: `$lang$/lobby-game/${provider}/${gid}/${toUrlSegment(gameName)}`,
    };
  }

  /** During a break from play nothing may draw the player back, so he sees only what he has activated before. */
  private openTo(call: Call): OpenGift[] {
    const { breaks, gifts, players } = this.operator.accounts;
    const player = players.caller(call);
    const open = gifts.open(player.uuid, call.language);
    return breaks.textFor(player) ? open.filter(({ gift }) => gift.status !== 'GRANTED') : open;
  }

  /** `work` does what the caller wants with his gift, or returns the reason against it. */
  private answer(
    call: Call,
    work: (gift: OpenGift['gift'], player: Player) => Localised | undefined,
  ): OvixResponse {
    const { breaks, gifts, players } = this.operator.accounts;
    const player = players.caller(call);
    const refusal = this.refusals.shift();
    if (refusal !== undefined) return refused(refusal);
    const open = gifts.open(player.uuid, call.language);
    const gift = open.find(({ gift }) => gift.uuid === call.params['uuid'])?.gift;
    const reason = breaks.textFor(player) ?? (gift ? work(gift, player) : refusals.unknown);
    if (reason) return refused(inLanguage(reason, call.language));
    players.tell(player.uuid, { kind: 'gifts' });
    return accepted();
  }

  private findReasonNotToActivate(
    gift: Gift,
    player: Player,
    bonus: GiftBonus | undefined,
  ): Localised | undefined {
    if (gift.bonuses?.length && !bonus) {
      return gift.status === 'ACTIVATED' ? refusals.settled : refusals.bonus;
    }
    if (this.isHeld(player) && isActivationHeld(gift)) return refusals.unverified;
    const deposit = gift.lastDeposit?.amount ?? 0;
    const isTooSmall = gift.giftType === 'LD' && deposit < Math.max(bonus?.minDeposit ?? 0, 1);
    return isTooSmall ? refusals.deposit : undefined;
  }

  private isHeld({ documentStatus }: Player): boolean {
    const { configuration } = this.operator;
    return isOn('disableGiftActivationUntilUserIsVerified', configuration) && documentStatus !== 1;
  }

  private pay(gift: Gift, { uuid: player }: Player, bonus: GiftBonus | undefined): void {
    const { gifts, ledger } = this.operator.accounts;
    const account = bonus?.accountType === 'FB' ? 'freebet' : 'cash';
    const amount = bonus ? toHundredths(calculateBonus(bonus, gift.lastDeposit?.amount ?? 0)) : 0;
    const { lastDeposit } = gift;
    ledger.settle((book) => {
      gifts.change(gift.uuid, {
        status: 'ACTIVATED',
        lastDeposit,
        ...(bonus && { bonuses: [bonus] }),
      });
      if (amount > 0) book({ player, account, amount, type: 'BON' });
    });
  }
}

export function giftsDomain(operator: Operator): void {
  const { api, outside } = operator;
  const { gifts, ledger, players } = operator.accounts;
  const requests = new GiftRequests(operator);

  // Some gifts wait for a deposit.
  ledger.onMoved((player, account, type) => {
    if (account === 'cash' && type === 'IN') players.tell(player, { kind: 'gifts' });
  });

  /**
   * The gifts of the player, in the order in which they are shown. During a break from play only those that he
   * has activated before.
   */
  api.get('/ovix/account/gifts', (call) => requests.list(call));
  /** How many gifts there are, whether one is new, and those that are announced. */
  api.get('/ovix/account/gifts/summary', (call) => requests.summary(call));
  /** Says that the player has seen his gifts. */
  api.post('/ovix/account/gifts/seen', (call) => {
    gifts.markSeen(players.caller(call).uuid);
  });
  /** Takes a gift. */
  api.post<GiftActivation>('/ovix/account/gifts/:uuid/activation', (call) =>
    requests.activate(call),
  );
  /** Starts the free spins of a gift. From then on the gift names the game in which they wait, and leads there. */
  api.post('/ovix/account/gifts/:uuid/use', (call) => requests.startSpins(call));

  // The page of a partner or of a gift. It shows what it was told.
  outside.open('frames', '/gift');
  outside.get('/gift', ({ query }) => {
    const rows = [...query].map(([name, value]) => `<li>${escape(name)}: ${escape(value)}</li>`);
    return standInPage('Gift', `<ul>${rows.join('')}</ul>`);
  });

  api.control('gift', 'grant', (body) => {
    const { player, promotion, ...gift } = record(body);
    const { uuid } = players.named(String(player));
    const granted = { ...gift, name: text(body, 'name') } as GrantedGift;
    const grantedUuid = gifts.grant(uuid, granted, promotion === true);
    players.tell(uuid, { kind: 'gifts' });
    return { uuid: grantedUuid };
  });
  api.control('gift', 'refuse-next', (body) => requests.refuseNext(text(body, 'message')));
}

/** Of a single bonus nobody needs to say that he wants it. */
function chosenBonus({ bonuses = [] }: Gift, id: string | undefined): GiftBonus | undefined {
  if (id === undefined && bonuses.length === 1) return bonuses[0];
  return bonuses.find((bonus) => String(bonus.id) === id);
}

/** Places in the offer of this day to which a gift leads. */
function placesToday({ offer, clock }: Operator, isFor: GrantedGift['isFor']): Partial<Gift> {
  if (!isFor) return {};
  const next = ['S', 'B'].flatMap(
    (sport) =>
      offer.all().find(({ fixture: { competition }, kickOffTime }) => {
        return competition.isTop && competition.sport === sport && kickOffTime > clock.now() + hour;
      })?.fixture ?? [],
  );
  if (isFor === 'match') return { matchCode: next.at(0)?.matchCode.toString() };
  const leagues = next.map(({ competition }) => competition);
  return {
    leagueIdsToken: leagues.map(({ id }) => id).join('#'),
    leagueSports: Object.fromEntries(leagues.map(({ id, sport }) => [id, sport])),
  };
}
