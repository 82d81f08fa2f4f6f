import { inject, Injector, Service } from '@angular/core';
import { Router } from '@angular/router';
import { firstValueFrom, take, takeUntil } from 'rxjs';
import { BlinkingService } from '../../platform/account/blinking.service';
import type { UserInfo } from '../../platform/account/player-records';
import { UserInfoService } from '../../platform/account/user-info.service';
import { isOn } from '../../platform/base/configuration/settings';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { awaitedPart } from '../client-parts';
import { DialogService } from '../dialogs/dialog.service';
import { ModalsHelperService } from '../dialogs/modals-helper.service';
import { InAppBrowserService } from '../links/in-app-browser.service';
import { NavService } from '../links/nav.service';
import { playerText } from '../player-text';
import { PlayerDialogsToken } from './player-dialogs';

type Overlay = HTMLIonModalElement | HTMLIonAlertElement;

/** How the outside provider gets the address of the screen to which he sends the player back. */
interface WayBack {
  /** The pages of account and payments encode it. From header, ticket and casino he gets it as it is. */
  encodesWayBack?: boolean;
}

interface FinishOptions extends WayBack {
  /** The player chooses his way even where the operator has no form of his own. */
  offersChoice?: boolean;
}

/** Leads a player through the second step of the registration, in the way that the operator offers. */
@Service()
export class FinishRegistrationService {
  private readonly router = inject(Router);
  private readonly text = playerText();
  private readonly blinkingService = inject(BlinkingService);
  private readonly userInfoService = inject(UserInfoService);
  private readonly viewTypeService = inject(ViewTypeService);
  private readonly dialogService = inject(DialogService);
  private readonly modalsHelperService = inject(ModalsHelperService);
  private readonly inAppBrowserService = inject(InAppBrowserService);
  private readonly navService = inject(NavService);
  private readonly injector = inject(Injector);
  private isOpening = false;

  /**
   * Returns the dialog in which the player finishes the registration, or the message that he cannot do so now, if one
   * has opened.
   */
  async goToFinishRegistration(
    player: UserInfo | null,
    options: FinishOptions = {},
  ): Promise<Overlay | undefined> {
    // The second half of a double tap.
    if (this.isOpening) return undefined;
    this.isOpening = true;
    try {
      return await this.open(player, options);
    } finally {
      this.isOpening = false;
    }
  }

  openForm(page?: string): Promise<HTMLIonModalElement> {
    return this.modalsHelperService.openCustomModal({
      page,
      component: awaitedPart(this.injector.get(PlayerDialogsToken).finishRegistration()),
      cssClass: 'custom-modal finish-registration--modal',
      setLoadingModal: true,
    });
  }

  /**
   * Leads a phone to the outside provider and back. On the desktop a code leads the player's phone there. Its
   * dialog closes when the provider has finished, and is returned for callers that stand below it.
   */
  async openBlinking(
    url: string,
    { status = '', message = '', ...wayBack }: WayBack & { status?: string; message?: string } = {},
  ): Promise<HTMLIonModalElement | undefined> {
    if (this.viewTypeService.isViewTypeMobile()) {
      await this.openBlinkingPage(url, wayBack);
      return undefined;
    }
    const dialog = await this.modalsHelperService.openCustomModal({
      component: awaitedPart(this.injector.get(PlayerDialogsToken).blinkingRegistration()),
      componentProps: { blinkingUrl: url, blinkingStatus: status, blinkingMessage: message },
      cssClass: 'blinking-reg--modal',
    });
    this.blinkingService
      .getBlinkingRegistrationStatusSubject()
      .pipe(take(1), takeUntil(dialog.onDidDismiss()))
      .subscribe(() => void dialog.dismiss());
    return dialog;
  }

  /** The outside provider sends the player back to the screen on which he is now. */
  async openBlinkingPage(url: string, { encodesWayBack }: WayBack = {}): Promise<void> {
    const screen = this.navService.getCurrentWebRedirectionUrl();
    const wayBack = encodesWayBack ? encodeURIComponent(screen) : screen;
    await this.inAppBrowserService.openExternalLinkInDefaultBrowser(
      `${url}&redirectURL=${wayBack}&params=status`,
    );
  }

  private async open(
    player: UserInfo | null,
    { offersChoice = isOn('showRegistration'), ...wayBack }: FinishOptions,
  ): Promise<Overlay | undefined> {
    const page = this.router.url;
    if (!player) this.modalsHelperService.setLoadingModal(false);
    else if (player.registrationStatus === null) {
      return this.tell(page, this.text('alert.finished_registration'), player);
    } else if (!this.blinkingService.isBlinkingEnabled()) {
      await this.modalsHelperService.closeCurrentModal();
      return this.openForm(page);
    } else if (offersChoice) await this.openChoice(page, player);
    else return this.goToBlinking(page, player, wayBack);
    return undefined;
  }

  private async openChoice(page: string, player: UserInfo): Promise<void> {
    await this.modalsHelperService.closeCurrentModal();
    await this.modalsHelperService.openCustomModal({
      page,
      component: awaitedPart(this.injector.get(PlayerDialogsToken).wayOfRegistration()),
      componentProps: { userInfo: player },
      cssClass: 'custom-modal custom-modal--finish-reg',
      setLoadingModal: true,
    });
  }

  private async goToBlinking(
    page: string,
    player: UserInfo,
    wayBack: WayBack,
  ): Promise<Overlay | undefined> {
    const reply = await firstValueFrom(this.blinkingService.initRegistrationBlinking());
    const { status, url } = reply.data ?? {};
    if (status === 'PENDING') return this.tell(page, this.text('blinking_in_progress'), player);
    const { message } = reply;
    if (reply.ovixResponseStatus === 'OK' && url) {
      return this.openBlinking(url, { ...wayBack, status, message });
    }
    return this.tell(page, message || this.text('account.no_answer'), player);
  }

  private tell(page: string, message: string, player: UserInfo): Promise<HTMLIonAlertElement> {
    this.modalsHelperService.setLoadingModal(false);
    return this.dialogService.openAlert({
      page,
      message,
      backdropDismiss: false,
      buttons: [{ text: 'OK', handler: () => this.userInfoService.saveIUserInfo(player) }],
    });
  }
}
