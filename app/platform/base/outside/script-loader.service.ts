import { inject, Service } from '@angular/core';
import { isOn, isSwitchedOn, settingOf } from '../configuration/settings';
import { AuthStateService } from '../session/auth-state.service';
import { CookiesPolicyService } from './cookies-policy.service';
import { DataLayerDimensionsService } from './data-layer-dimensions.service';
import { callScript, loadScript, scriptAddress } from './outside-scripts';
import type { Tracker } from './tracker-boxes';

const trackerAddress = (tracker: Tracker) => settingOf('scriptUrls')?.[tracker];

interface TrackingCall {
  call: string;
  [detail: string]: unknown;
}

const page = globalThis as {
  /** Defined by the CRM's script. */
  FasttrackCrm?: { login(userToken: string): void; logout(): void; toggleInbox(): void };
  /**
   * The calls for each tracking script. They are collected here until the script has
   * loaded and reads them.
   */
  trackingCalls?: Record<string, TrackingCall[]>;
};

/** The outside scripts of this operator. Calls for a script that is not configured do nothing. */
@Service()
export class ScriptLoaderService {
  private readonly authStateService = inject(AuthStateService);
  private readonly dataLayer = inject(DataLayerDimensionsService);
  private readonly cookiesPolicyService = inject(CookiesPolicyService);
  private tagManagerStarted = false;

  /** The tag manager comes as soon as the visitor allows it. */
  initScripts(): void {
    const address = trackerAddress('tagManager');
    if (!address) return;
    this.cookiesPolicyService.whenAllowed('tagManager').subscribe(() => {
      if (!this.tagManagerStarted) {
        this.tagManagerStarted = true;
        this.dataLayer.dispatch({ event: 'gtm.js', 'gtm.start': Date.now() });
      }
      void loadScript(address);
    });
  }

  /** Tells the CRM who is playing. From then on it also counts the unread messages. */
  loadFastTrackAuthScript(): void {
    if (!this.authStateService.isAuthenticated()) return;
    void loadScript(scriptAddress('fastTrack')).then(() => {
      const userToken = this.authStateService.getUtkn();
      if (userToken) callScript(() => page.FasttrackCrm?.login(userToken));
    });
  }

  logoutFastTrackScript(): void {
    callScript(() => page.FasttrackCrm?.logout());
  }

  /** Whether the CRM keeps an inbox for players. */
  hasFastTrackInbox(): boolean {
    return isOn('enableFastTrackRichInbox') && isSwitchedOn('B_USE_FAST_TRACK');
  }

  /** Opens or closes the CRM's inbox. */
  toggleFastTrackInbox(): void {
    callScript(() => page.FasttrackCrm?.toggleInbox());
  }

  /** Tells whether the script runs. */
  loadMonriScript(): Promise<boolean> {
    return loadScript(scriptAddress('monri'));
  }

  loadSportradarRegistrationStart(): void {
    this.track('sportradar', 'registration-start');
  }

  loadClickDimensionRegistrationStart(): void {
    this.track('clickDimension', 'registration-start');
  }

  loadSportradarRegistrationFinish(userUuid: string): void {
    this.track('sportradar', 'registration-finish', { userUuid });
  }

  loadClickDimensionRegistrationFinish(): void {
    this.track('clickDimension', 'registration-finish');
  }

  loadSportradarLogin(accountId: string): void {
    this.track('sportradar', 'login', { accountId });
  }

  loadSportradarMatchPage({ id, sport }: { id: number; sport: string }): void {
    this.track('sportradar', 'match-page', { id, sport });
  }

  loadSportradarCasinoGamePreview(
    { gameId, provider }: { gameId: number | string; provider: string },
    imageAddress: string,
  ): void {
    this.track('sportradar', 'game-preview', { gameId, provider, imageAddress });
  }

  private track(provider: Tracker, call: string, details: object = {}): void {
    const address = trackerAddress(provider);
    if (!address || !this.cookiesPolicyService.allows(provider)) return;
    const calls = (page.trackingCalls ??= {});
    (calls[provider] ??= []).push({ call, ...details });
    void loadScript(address);
  }
}
