import { Component, computed, inject, linkedSignal } from '@angular/core';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { ExternalLinkService } from '../../../platform/content/external-link.service';
import { ContentPageComponent } from '../../../shared/content-site/content-page.component';
import { openedLink } from '../../../shared/content-site/opened-link';
import { TerminalPageToken } from '../../../shared/kiosk/terminal-page-token';
import { informationPath } from '../../../shared/routes/information-path';
import { BackLinkComponent } from '../back-link.component';
import { ContentFrameComponent } from '../content-frame.component';

/** The beginning of a menu with all promotions, which some promotions contain. */
const ownMenu = '<div class="promo-podmeni">';

/** A promotion of the operator. */
@Component({
  selector: 'tq-promo',
  templateUrl: './promo.component.html',
  imports: [BackLinkComponent, ContentFrameComponent, ContentPageComponent, TranslatePipe],
})
export class PromoComponent {
  private readonly externalLinkService = inject(ExternalLinkService);
  private readonly findTerminalPage = inject(TerminalPageToken);
  private readonly language = inject(TranslateService).currentLang;
  private readonly link = openedLink();
  protected readonly viewTypeService = inject(ViewTypeService);

  protected readonly promotion = computed(() => {
    const { url, pageTitle } = this.externalLinkService.getExternalLinkPageParams('promo');
    return { address: url && url + encodeURIComponent(this.link()), pageTitle };
  });
  /** A promotion with a menu of its own needs no way back. */
  protected readonly showBack = linkedSignal({ source: this.promotion, computation: () => false });
  protected readonly allPromotions = computed(() => {
    const path = `/${informationPath('promo-page', this.language() ?? '')}`;
    return this.findTerminalPage?.(path) ?? path;
  });

  /** Reads the markup as it was sent, since cleaning it may change how the menu is written. */
  protected lookForMenu(markup: string): void {
    this.showBack.set(!markup.includes(ownMenu));
  }
}
