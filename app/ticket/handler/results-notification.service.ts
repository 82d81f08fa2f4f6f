import { inject, Service, signal } from '@angular/core';
import { concatMap, firstValueFrom, merge, Subject } from 'rxjs';
import { FirebaseWebMessageService } from '../../platform/account/firebase-web-message.service';
import { SettingsService } from '../../platform/account/settings.service';
import { isOn } from '../../platform/base/configuration/settings';
import { toLocalDay } from '../../platform/base/figures/local-time';
import { answeredInTime } from '../../platform/base/requests/answered-in-time';
import { operatorNow } from '../../platform/base/requests/operator-time';
import { operatorIsBack } from '../../platform/base/requests/retry-pause';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import { CurrentPlayerService } from '../../platform/base/session/current-player.service';
import { browserStorage } from '../../platform/base/storage/browser-storage';
import { PlatformStorage } from '../../platform/base/storage/platform-storage';
import { matchesOf } from '../../platform/ticket/played-ticket';
import type { PlayedTicket, PlayedTicketMatch } from '../../platform/ticket/played-ticket';
import { UserPlayedTicketsService } from '../../platform/ticket/user-played-tickets.service';
import { devicePushToken, PushMessagesToken } from '../../shared/push-messages';
import { FcmService } from '../../shared/push/fcm.service';
import {
  changeFollowed,
  createTopicName,
  FollowedMatches,
  isFollowed,
  awaitsResult,
  readFollowed,
  secondsToFollow,
  topicOfToken,
  writeFollowed,
} from './followed-matches';

const storageKey = 'res-notify';
const ownerKey = 'results-player';
/** Matches of a day are forgotten this long after the following midnight. */
const dayEndMs = 10_800;

/** For how many seconds topics are followed. */
interface TopicLives {
  /** On phones, in the order of the topics. */
  each: number[];
  /** In browsers, where one request has one time: until the last match has ended. */
  all: number;
}

const storedMatches = (): FollowedMatches => readFollowed(browserStorage.getItem(storageKey) ?? '');

/**
 * Knows for which matches of played tickets this device gets messages about results. A match counts only
 * after the push service has confirmed it.
 */
@Service()
export class ResultsNotificationService {
  private readonly fcmService = inject(FcmService);
  /** A betting-shop terminal gets no messages: the next customer would read them. */
  private readonly hasMessages = inject(PushMessagesToken) !== null;
  private readonly firebaseWebMessageService = inject(FirebaseWebMessageService);
  private readonly settingsService = inject(SettingsService);
  private readonly userPlayedTicketsService = inject(UserPlayedTicketsService);
  private readonly storage = inject(PlatformStorage);
  private readonly player = inject(CurrentPlayerService).uuid;
  private readonly authStateService = inject(AuthStateService);

  private readonly followed = signal(storedMatches());
  /**
   * Changes run one after the other, so that two quick taps on a bell end in the state
   * that the player wants.
   */
  private readonly changes = new Subject<() => Promise<void>>();

  constructor() {
    this.changes
      .pipe(
        concatMap((change) =>
          change().catch((error: unknown) => console.warn('Bells not changed', error)),
        ),
      )
      .subscribe();
    merge(this.authStateService.changes, this.player.changes, operatorIsBack).subscribe(() =>
      this.changes.next(() => this.endForOthers()),
    );
  }

  isResultsNotificationEnabled(): boolean {
    return this.hasMessages && isOn('ovix2ResultsNotificationEnabled');
  }

  /** Forgets the matches of past days. */
  initMatchMap(): void {
    if (!this.isResultsNotificationEnabled()) return;
    const today = toLocalDay(operatorNow() - dayEndMs);
    this.changes.next(() => this.forget((day) => day < today));
  }

  /** The results of a player's tickets are told to him alone, so they end with his session. */
  private async endForOthers(): Promise<void> {
    // Another tab may have ended them already.
    this.followed.set(storedMatches());
    const hasSession = this.authStateService.isAuthenticated();
    const player = hasSession ? this.player.get() : undefined;
    const owner = this.storage.read(ownerKey);
    // Until the player's record has arrived, he may be the same.
    if (!owner || owner === player || (hasSession && !player)) return;
    await this.forget(() => true);
  }

  /** What the push service has not ended stays known, so that the next occasion tries again. */
  private async forget(isOver: (day: string) => boolean): Promise<void> {
    const past = [...this.followed()].filter(([day]) => isOver(day));
    if (past.length === 0) return;
    // When the player has taken back the permission, the browser gets no messages and must
    // not ask for it at start.
    if (this.fcmService.isNotificationsEnabled()) {
      const topics = past.flatMap(([, tokens]) =>
        [...tokens].flatMap((one) => topicOfToken(one) ?? []),
      );
      // At start, the phone may still be registering.
      await devicePushToken(this.fcmService);
      const ended = await this.send(topics, false);
      if (topics.some((topic) => !ended.has(topic))) throw new Error('Push topics not ended');
    }
    this.keep(new Map([...this.followed()].filter(([day]) => !isOver(day))));
  }

  /** Follows a new ticket when the player's settings say so. */
  subscribeTicketForResNotifications(ticketUuid: string): void {
    // Placing a bet is no reason to ask for the permission, so this follows the ticket only
    // when it already exists.
    if (!this.isResultsNotificationEnabled() || !this.fcmService.isNotificationsEnabled()) return;
    this.changes.next(() => this.followNewTicket(ticketUuid));
  }

  subscribeAllTicketMatchesForNotifications(ticket: PlayedTicket): void {
    this.change(ticket, matchesOf(ticket), true);
  }

  unsubscribeAllTicketMatchesForNotifications(ticket: PlayedTicket): void {
    this.change(ticket, matchesOf(ticket), false);
  }

  subscribeMatchForNotification(ticket: PlayedTicket, match: PlayedTicketMatch): void {
    this.change(ticket, [match], true);
  }

  unsubscribeMatchForNotification(ticket: PlayedTicket, match: PlayedTicketMatch): void {
    this.change(ticket, [match], false);
  }

  isMatchSubscribedForNotifications(ticket: PlayedTicket, match: PlayedTicketMatch): boolean {
    return this.isResultsNotificationEnabled() && isFollowed(this.followed(), ticket, match);
  }

  /**
   * Finished matches do not count. They can no longer be followed, and the bell of the ticket
   * would stay off for ever.
   */
  isFullTicketSubscribedForNotifications(ticket: PlayedTicket): boolean {
    const matches = matchesOf(ticket).filter(awaitsResult);
    return (
      matches.length > 0 &&
      matches.every((match) => this.isMatchSubscribedForNotifications(ticket, match))
    );
  }

  private async followNewTicket(ticketUuid: string): Promise<void> {
    const pushToken = this.fcmService.isApplication()
      ? this.fcmService.getToken()
      : await this.webToken();
    if (!pushToken) return;
    const reply = await firstValueFrom(this.userPlayedTicketsService.getTicketByUuid(ticketUuid));
    const answer = await this.settingsService.getNotificationSettings(pushToken);
    const settings = await firstValueFrom(answer);
    if (reply && settings && !settings.resultsDisabled) {
      this.subscribeAllTicketMatchesForNotifications(reply.ITicket);
    }
  }

  private change(ticket: PlayedTicket, matches: PlayedTicketMatch[], follow: boolean): void {
    if (!this.isResultsNotificationEnabled()) return;
    this.changes.next(async () => {
      // Otherwise matches of the last player, which could not be ended yet, would become this player's.
      await this.endForOthers();
      const concerned = matches
        .filter((match) => isFollowed(this.followed(), ticket, match) !== follow)
        .filter((match) => !follow || awaitsResult(match));
      if (concerned.length === 0) return;
      const topics = concerned.map(({ code }) => createTopicName(ticket, code));
      const secondsOf = ({ kickOffTime }: PlayedTicketMatch) => secondsToFollow(kickOffTime);
      const seconds = { each: concerned.map(secondsOf), all: Math.max(...matches.map(secondsOf)) };
      const confirmed = await this.send(topics, follow && seconds);
      const changed = concerned.filter((_, place) => confirmed.has(topics[place]));
      this.keep(changeFollowed(this.followed(), ticket, changed, follow));
    });
  }

  /** Follows the topics, or stops following them. Resolves to the topics for which it worked. */
  private async send(topics: string[], seconds: TopicLives | false): Promise<Set<string>> {
    if (this.fcmService.isApplication()) return this.sendFromPhone(topics, seconds);
    const pushToken = await this.webToken();
    const { firebaseWebMessageService } = this;
    await firstValueFrom(
      seconds === false
        ? firebaseWebMessageService.unsubscribeWebTokenFromTopics(pushToken, topics)
        : firebaseWebMessageService.subscribeWebTokenToTopics(pushToken, topics, seconds.all),
    );
    return new Set(topics);
  }

  /** Apps subscribe on the phone itself, and tell the operator. He must not keep what has ended. */
  private async sendFromPhone(topics: string[], seconds: TopicLives | false): Promise<Set<string>> {
    const { fcmService, firebaseWebMessageService } = this;
    const confirmed = new Set<string>();
    for (const topic of topics) {
      const isDone = await (seconds === false
        ? fcmService.unsubscribeTopik(topic)
        : fcmService.subscribeTopik(topic));
      if (isDone) confirmed.add(topic);
    }
    const pushToken = fcmService.getToken();
    if (!pushToken) return confirmed;
    if (seconds === false) {
      await firstValueFrom(
        firebaseWebMessageService.unsubscribeWebTokenFromTopics(pushToken, topics),
      );
    } else {
      const lives = Object.fromEntries(topics.map((topic, place) => [topic, seconds.each[place]]));
      firebaseWebMessageService
        .insertIcFcmTokens(pushToken, lives)
        .subscribe({ error: (error: unknown) => console.warn('Push topics not noted', error) });
    }
    return confirmed;
  }

  /** The player has allowed messages before this is called, so the browser does not ask him again. */
  private async webToken(): Promise<string> {
    const known = this.fcmService.getToken();
    if (known) return known;
    // The token may never arrive, and the next changes wait for this one.
    const token = await firstValueFrom(answeredInTime(this.fcmService.requestWebTokenObservable()));
    this.fcmService.setWebToken(token);
    return token;
  }

  private keep(followed: FollowedMatches): void {
    // At the start of a visit, the player's record may not have arrived yet.
    const owner = this.player.get() ?? this.storage.read(ownerKey);
    this.storage.write(ownerKey, followed.size > 0 ? owner : null);
    this.followed.set(followed);
    browserStorage.setItem(storageKey, writeFollowed(followed));
  }
}
