import { inject, Service } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { exhaustMap, Subject, switchMap } from 'rxjs';
import { textOf } from '../../platform/base/configuration/settings';
import { CookiesPolicyService } from '../../platform/base/outside/cookies-policy.service';
import { BannerImage } from '../../platform/content/banner-image';
import { ImageService } from '../../platform/content/image.service';
import { isIgnored } from '../../shared/banners/shown-banners';
import { DialogOptions, DialogService } from '../../shared/dialogs/dialog.service';
import { UtilsService } from '../../shared/platform-checks/utils.service';
import { mayOfferApp } from './app-offer';

/** The pop-ups that greet a visitor: the question about cookies, and beside it first the Android app, then a picture. */
@Service()
export class GreetingService {
  private readonly translateService = inject(TranslateService);
  private readonly dialogService = inject(DialogService);
  private readonly cookiesPolicyService = inject(CookiesPolicyService);
  private readonly imageService = inject(ImageService);
  private readonly utilsService = inject(UtilsService);
  private isAskingForCookies = false;
  private readonly greetings = new Subject<{ sentByAffiliate: boolean }>();

  constructor() {
    this.greetings
      .pipe(
        exhaustMap(async ({ sentByAffiliate }) => {
          await this.askForCookies();
          if (!sentByAffiliate) await this.offerApp();
        }),
        switchMap(() => this.imageService.getCommercialImages()),
        exhaustMap((set) => this.showCommercialImage(set)),
      )
      .subscribe();
  }

  /** Called after every reload of the client. A pop-up that is still open does not open a second time. */
  greet(visit: { sentByAffiliate: boolean }): void {
    this.greetings.next(visit);
  }

  /** Completes when the question is on the screen. What opens after it lies above it. */
  private async askForCookies(): Promise<void> {
    if (this.isAskingForCookies) return;
    if (!(await this.cookiesPolicyService.showCookiesConsentPopup())) return;
    this.isAskingForCookies = true;
    const question = await this.open('coockie.consent.msg', {
      id: 'cookies-modal',
      component: import('./cookies-consent-modal.component').then(
        (file) => file.CookiesConsentModalComponent,
      ),
      cssClass: 'custom-modal custom-modal_full-height custom-modal--cookies',
      backdropDismiss: false,
      // The visitor can use the page before he answers.
      showBackdrop: false,
      focusTrap: false,
      // The visitor may be typing.
      keyboardClose: false,
    });
    const end = () => (this.isAskingForCookies = false);
    void question?.onDidDismiss().then(end);
    if (!question) end();
  }

  private async offerApp(): Promise<void> {
    const inAndroidBrowser =
      this.utilsService.isPlatformMobileBrowser() && this.utilsService.isPlatformAndroid();
    const address = textOf('newVersionUrlAndroid');
    if (!address || !inAndroidBrowser || !mayOfferApp()) return;
    await this.show('pio.download_application.title1', {
      id: 'download-modal',
      component: import('./download-modal.component').then((file) => file.DownloadModalComponent),
      componentProps: { address },
      cssClass: 'custom-modal custom-modal_full-height custom-modal--download',
      backdropDismiss: false,
    });
  }

  private async showCommercialImage({ ImageWithTranslations: images }: BannerImage): Promise<void> {
    const image = images?.at(0);
    if (!image || isIgnored(image) || !(await this.imageService.showCommercialImage())) return;
    const { id, fileType } = image.iImage;
    await this.imageService.setLastImageShowingTime();
    await this.show('global.more-info', {
      component: import('./image-modal.component').then((file) => file.ImageModalComponent),
      componentProps: { imageUrl: this.imageService.getImageSrc(id, fileType), image },
      cssClass: 'custom-modal custom-modal-landing-home-popup',
    });
  }

  /** Completes when the dialog has closed. */
  private async show(nameKey: string, options: DialogOptions): Promise<void> {
    await (await this.open(nameKey, options))?.onDidDismiss();
  }

  /** Undefined when the dialog cannot open. The next ones still follow. */
  private async open(nameKey: string, options: DialogOptions) {
    const name = this.translateService.instant(nameKey) as string;
    try {
      return await this.dialogService.openDialog({
        ...options,
        isUnasked: true,
        htmlAttributes: { 'aria-label': name },
      });
    } catch (error) {
      console.error(error);
      return undefined;
    }
  }
}
