import { Location } from '@angular/common';
import { DOCUMENT, inject, Service } from '@angular/core';
import { Meta, Title } from '@angular/platform-browser';
import { companyName } from '../base/configuration/company-name';
import { TranslationsService } from './translations.service';

/** Title, description and canonical address of the shown page. */
@Service()
export class MetaService {
  private readonly document = inject(DOCUMENT);
  private readonly meta = inject(Meta);
  private readonly location = inject(Location);
  private readonly title = inject(Title);
  private readonly translationsService = inject(TranslationsService);
  /** Path → words before the title of its page. */
  private readonly names = new Map<string, string[]>();

  /**
   * Called once. From now on, the tags follow the address, also when it changes without a navigation. Code that
   * listens to navigations finds the new tags.
   */
  updateMetaTags(): void {
    this.location.onUrlChange(() => this.show());
    this.translationsService.isSeoDataReady().subscribe(() => this.show());
    this.show();
  }

  /**
   * For a page that alone knows what it shows, such as a match or the day in the query of its address. These
   * words stand before its title, also when the player comes back to it.
   */
  nameChoice(words: (string | undefined)[]): void {
    this.names.set(
      this.readPath(),
      words.flatMap((word) => word || []),
    );
    this.show();
  }

  private readPath(): string {
    return this.location.path().split('?')[0];
  }

  private show(): void {
    const path = this.readPath();
    const tags = this.translationsService.getPageTags(path.slice(1));
    const title = tags?.title ?? companyName();
    // A page such as the registration has its own title already.
    const words = new Set([...(this.names.get(path) ?? []), ...title.split(' | ')]);
    this.title.setTitle([...words].join(' | '));
    this.meta.updateTag({ name: 'description', content: tags?.description ?? '' });
    this.canonicalLink().href = this.document.location.origin + path;
  }

  private canonicalLink(): HTMLLinkElement {
    const known = this.document.querySelector<HTMLLinkElement>('link[rel="canonical"]');
    if (known) return known;
    const link = this.document.createElement('link');
    link.rel = 'canonical';
    this.document.head.append(link);
    return link;
  }
}
