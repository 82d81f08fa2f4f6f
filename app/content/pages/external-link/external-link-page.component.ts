/*
 * Finds the title and address of the opened information page, and navigates when it is given the
 * key of another one. A link in the path is looked up among the toolbar entries and by its route
 * key; without a link, the route's data names a page built into the app. The lookup is computed,
 * so it runs again when the toolbar configuration arrives after the page has opened.
 */
import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { routeKeyOf } from '../../../platform/base/page/route-words';
import { toUrlSegment } from '../../../platform/base/page/url-segment';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { ExternalLinkService } from '../../../platform/content/external-link.service';
import { ToolbarItem } from '../../../platform/start-up/toolbar-item';
import { ToolbarService } from '../../../platform/start-up/toolbar.service';
import { LiveChatOperatorComponent } from '../../../shared/chat/live-chat-operator.component';
import { ContentPageComponent } from '../../../shared/content-site/content-page.component';
import { openedLink } from '../../../shared/content-site/opened-link';
import { ExternalOpeningService } from '../../../shared/links/external-opening.service';
import { AppNavigationRoutes } from '../../../shared/routes/app-navigation-routes';
import { BetPlacesComponent } from '../bet-places/bet-places.component';
import { ContentFrameComponent } from '../content-frame.component';
import { GamesDescriptionsComponent } from '../games-descriptions/games-descriptions.component';
import { InfoSubmenuComponent } from '../info-submenu/info-submenu.component';

/** The pages that are no text of the content site, by the title of their paths. */
const ownPages: Record<string, string> = {
  'bet-places': 'bet-places',
  'game-description': 'games-descriptions',
};

/** The information pages: help, contact, terms and their like, and with them the betting shops. */
@Component({
  selector: 'tq-external-link-page',
  templateUrl: './external-link-page.component.html',
  imports: [
    BetPlacesComponent,
    ContentFrameComponent,
    ContentPageComponent,
    GamesDescriptionsComponent,
    InfoSubmenuComponent,
    LiveChatOperatorComponent,
    TranslatePipe,
  ],
})
export class ExternalLinkPageComponent {
  private readonly router = inject(Router);
  private readonly externalLinkService = inject(ExternalLinkService);
  private readonly externalOpeningService = inject(ExternalOpeningService);
  private readonly toolbarService = inject(ToolbarService);
  protected readonly viewTypeService = inject(ViewTypeService);

  private readonly language = inject(TranslateService).currentLang;
  private readonly route = inject(ActivatedRoute);
  private readonly link = openedLink();
  private readonly data = toSignal(this.route.data, { initialValue: this.route.snapshot.data });
  private readonly slots = toSignal(this.toolbarService.getToolbarConfiguration());

  protected readonly page = computed(() => {
    const link = this.link();
    // Without a link there is no address, only a title from the table: `game-description` in the
    // route's data gives `games-descriptions`. A title outside the table leaves `pageTitle`
    // undefined.
    return link ? this.findPage(link) : { pageTitle: ownPages[String(this.data()['title'])] };
  });
  protected readonly showLiveChat = computed(() =>
    ['help', 'contact'].includes(routeKeyOf(this.link() ?? '', this.language() ?? '')),
  );

  protected updateSelectedPage(key: string): void {
    // Replaces the current entry of the history, so that going back does not return to the page
    // just left.
    const replace = (path: string) => void this.router.navigateByUrl(path, { replaceUrl: true });
    const blog = this.slots()?.find(({ type }) => type === 'PROMO_URL');
    // Two keys have fixed routes, and the blog's route is made from its toolbar entry. While that
    // entry is missing, `PROMO_URL` does nothing; it must not reach the service that handles the
    // remaining keys.
    if (key === 'bet-places') replace(AppNavigationRoutes.BET_PLACES);
    else if (key === 'games-descriptions') replace(AppNavigationRoutes.GAMES_DESCRIPTION);
    else if (key !== 'PROMO_URL') void this.externalOpeningService.updateExternalLinkUrl(key);
    else if (blog) replace(this.toolbarService.generatePageNavigationRoute(blog));
  }

  /** The page of a word in the path. An entry of the toolbar can have a page of its own, named by its caption. */
  private findPage(link: string): { pageTitle: string; url?: string } {
    // Undefined until the toolbar configuration arrives. Until then, an unknown word gives an
    // empty title and no address; afterwards it gives `global.info` and whatever address the
    // service has for the key.
    const slots = this.slots();
    const slot = slots?.find(({ caption }) => wordOf(caption) === link);
    const key = routeKeyOf(link, this.language() ?? '');
    const { url, pageTitle } = this.externalLinkService.getExternalLinkPageParams(key);
    // An address in the toolbar entry wins over the one found by the key. The title works the
    // other way round: the caption serves only when the key has no title.
    const ownAddress = slot?.params?.PROMO_URL;
    if (ownAddress) {
      const address = this.externalLinkService.transformToWPUrl(ownAddress);
      return { pageTitle: pageTitle || slot.caption, url: address };
    }
    // An unknown word may be that of an entry which has not arrived yet.
    return {
      pageTitle: pageTitle || slot?.caption || (slots ? 'global.info' : ''),
      url: pageTitle || slots ? url : undefined,
    };
  }
}

/**
 * White space is removed before the conversion, so `About us` is converted as `Aboutus`. A link
 * finds its entry only when it is written in this same form.
 */
const wordOf = (caption: ToolbarItem['caption']): string =>
  toUrlSegment(caption.replace(/\s/g, ''));
