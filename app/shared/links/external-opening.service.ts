import { Location } from '@angular/common';
import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { TranslateService } from '@ngx-translate/core';
import { AppNavigationRoutes } from '../routes/app-navigation-routes';
import { linkPath } from '../routes/information-path';

/**
 * Opens content pages by their key, such as "aboutUs". The path contains the word for it
 * in the current language.
 */
@Service()
export class ExternalOpeningService {
  private readonly router = inject(Router);
  private readonly location = inject(Location);
  private readonly translateService = inject(TranslateService);

  getExternalLinkRoute(key: string): string {
    return this.fill(AppNavigationRoutes.EXTERNAL_LINK, key);
  }

  async openExternalLinkPage(key: string): Promise<void> {
    await this.router.navigateByUrl(this.getExternalLinkRoute(key));
  }

  async openExternalSinglePage(key: string): Promise<void> {
    await this.router.navigateByUrl(this.fill(AppNavigationRoutes.EXTERNAL_SINGLE, key));
  }

  /** Shows the path of the open content page in the address bar, without a navigation. */
  updateExternalLinkUrl(key: string): void {
    this.location.replaceState(this.getExternalLinkRoute(key));
  }

  async openExternalPauseInfoPage(key: string): Promise<void> {
    await this.router.navigateByUrl(this.fill(AppNavigationRoutes.PROFILE_BREAK, key));
  }

  private fill(template: string, key: string): string {
    return linkPath(template, key, this.translateService.getCurrentLang() ?? '');
  }
}
