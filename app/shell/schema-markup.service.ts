import { DOCUMENT, inject, Service } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { TranslateService } from '@ngx-translate/core';
import { filter, merge, ReplaySubject, Subscription } from 'rxjs';
import { companyName } from '../platform/base/configuration/company-name';
import { textOf } from '../platform/base/configuration/settings';
import { LocaleStateService } from '../platform/base/page/locale-state.service';
import { StateValue } from '../platform/base/state/state-value';
import type { SchemaResource } from '../platform/start-up/page-tags';
import { SchemaResourceService } from '../platform/start-up/schema-resource.service';
import { TranslationsService } from '../platform/start-up/translations.service';
import { AppNavigationRoutes } from '../shared/routes/app-navigation-routes';

const { trustedTypes } = globalThis as {
  trustedTypes?: {
    createPolicy(
      name: string,
      rules: { createScript(text: string): string },
    ): { createScript(text: string): string };
  };
};

/** Browsers guard the text of every script element, also of those that hold data and never run. */
const dataPolicy = trustedTypes?.createPolicy('page-schema', {
  createScript: (text) => JSON.stringify(JSON.parse(text)),
});

/** Describes the shown page, its place on the site and the operator to search engines. */
@Service()
export class SchemaMarkupService {
  private readonly document = inject(DOCUMENT);
  private readonly router = inject(Router);
  private readonly localeStateService = inject(LocaleStateService);
  private readonly translateService = inject(TranslateService);
  private readonly translationsService = inject(TranslationsService);

  private resource: SchemaResource | undefined;
  private readonly resourceLoaded = new ReplaySubject<void>(1);
  private readonly loadedSchema = new StateValue<HTMLScriptElement | undefined>(undefined);
  private following: Subscription | undefined;

  constructor() {
    const id = textOf('schemaMarkupResourceId');
    if (!id) return;
    inject(SchemaResourceService)
      .getResource(id)
      .subscribe({
        next: (resource) => {
          this.resource = resource ?? undefined;
          this.resourceLoaded.next();
        },
        error: (error: unknown) => console.error('No description for search engines', error),
      });
  }

  /**
   * From now on, the description follows the open page. Call it after `MetaService.updateMetaTags`, whose
   * tags it reads.
   */
  init(): void {
    const pages = this.router.events.pipe(filter((event) => event instanceof NavigationEnd));
    this.following ??= merge(
      pages,
      this.translationsService.isSeoDataReady(),
      this.resourceLoaded,
    ).subscribe(() => this.loadSchemaForPage());
  }

  loadSchemaForPage(): void {
    if (!this.resource) return;
    this.getLoadedSchema()?.remove();
    const script = this.document.createElement('script');
    script.type = 'application/ld+json';
    const text = JSON.stringify(this.describePage(this.resource));
    script.text = dataPolicy?.createScript(text) ?? text;
    this.document.head.append(script);
    this.loadedSchema.publish(script);
  }

  getLoadedSchema(): HTMLScriptElement | undefined {
    return this.loadedSchema.get();
  }

  private describePage(resource: SchemaResource): object {
    const { document } = this;
    const language = this.localeStateService.getLocale();
    const url = document.querySelector<HTMLLinkElement>('link[rel="canonical"]')?.href;
    const site = url?.split(`/${language}/`)[0];
    const description = document.querySelector<HTMLMetaElement>('meta[name="description"]');
    const home = `/${AppNavigationRoutes.LANDING_HOME_PAGE}`;
    const page = { name: document.title, item: url };
    const trail =
      this.router.url === home
        ? [page]
        : [
            {
              name: this.translateService.instant('menu.home') as string,
              item: (site ?? '') + home,
            },
            page,
          ];
    return {
      '@context': resource.context,
      '@type': resource.page_type,
      name: document.title,
      url,
      description: description?.content || undefined,
      breadcrumb: {
        '@type': resource.breadcrumb_type,
        itemListElement: trail.map((place, index) => ({
          '@type': resource.list_item_type,
          position: index + 1,
          ...place,
        })),
      },
      publisher: {
        '@type': resource.publisher_type,
        name: companyName(),
        logo: {
          '@type': resource.image_type,
          url: resource.image_url,
          width: resource.image_width,
          height: resource.image_height,
        },
        url: site,
      },
      inLanguage: language,
    };
  }
}
