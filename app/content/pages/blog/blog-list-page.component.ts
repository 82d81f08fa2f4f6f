/*
 * Works out which blog text to load from the link in the path, and where all texts can be found.
 * The toolbar entry of type `PROMO_URL` decides whether there is a blog at all and gives the
 * title. Everything is computed from signals, so address, title and busy state follow the toolbar,
 * the link and the embedded page.
 */
import { Component, computed, inject, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { ExternalLinkService } from '../../../platform/content/external-link.service';
import { ToolbarService } from '../../../platform/start-up/toolbar.service';
import { ContentPageComponent } from '../../../shared/content-site/content-page.component';
import { TerminalPageToken } from '../../../shared/kiosk/terminal-page-token';
import { informationPath } from '../../../shared/routes/information-path';
import { BackLinkComponent } from '../back-link.component';
import { ContentFrameComponent } from '../content-frame.component';
import { openedLink } from '../../../shared/content-site/opened-link';

/** A text of the operator's blog. The blog is open while the toolbar has an entry for it. */
@Component({
  selector: 'tq-blog-list-page',
  templateUrl: './blog-list-page.component.html',
  imports: [BackLinkComponent, ContentFrameComponent, ContentPageComponent, TranslatePipe],
})
export class BlogListPageComponent {
  private readonly externalLinkService = inject(ExternalLinkService);
  private readonly findTerminalPage = inject(TerminalPageToken);
  private readonly language = inject(TranslateService).currentLang;
  private readonly link = openedLink();
  private readonly slots = toSignal(inject(ToolbarService).getToolbarConfiguration());
  private readonly page = viewChild(ContentPageComponent);

  private readonly blog = computed(() => this.slots()?.find(({ type }) => type === 'PROMO_URL'));
  protected readonly title = computed(() => this.blog()?.caption ?? 'blog');
  protected readonly address = computed(() => {
    // Undefined means that the toolbar has not answered yet. The empty string below means that it
    // has, but that there is no blog entry or no base address.
    if (!this.slots()) return undefined;
    const { url } = this.externalLinkService.getExternalLinkPageParams('promo');
    // Encoding keeps a slash or question mark in the link from being read as a separator: `a/b` is
    // appended as `a%2Fb`.
    return this.blog() && url ? url + encodeURIComponent(this.link()) : '';
  });
  protected readonly isBusy = computed(() => this.page()?.state() === 'loading');
  protected readonly allTexts = computed(() => {
    const path = `/${informationPath('blog', this.language() ?? '')}`;
    // The lookup is optional. Without it, or when it knows no page for the path, the path itself
    // is used.
    return this.findTerminalPage?.(path) ?? path;
  });
}
