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

  /**
   * Shows another content page in place of the open one. Going back then leaves these pages. The router must
   * know of the new address, else a link to the former one would lead nowhere.
   */
  async updateExternalLinkUrl(key: string): Promise<void> {
    await this.router.navigateByUrl(this.getExternalLinkRoute(key), { replaceUrl: true });
  }

  private fill(template: string, key: string): string {
    return linkPath(template, key, this.translateService.getCurrentLang() ?? '');
  }
}
