import { inject, Service } from '@angular/core';
import { Route, Router, Routes, UrlMatchResult, UrlSegment } from '@angular/router';
import { Observable, Subject } from 'rxjs';
import { BaseRoutes } from '../base/page/base-routes';
import { LocaleStateService } from '../base/page/locale-state.service';
import { getRouteTranslations } from '../base/page/route-words';

type Templates = Record<string, string>;

/** The templates as written in the source, by the object whose members change with the language. */
const originals = new WeakMap<object, Templates>();

/** Installs path tables in the current language, and translates the path templates in the same way. */
@Service()
export class RouterService {
  private readonly router = inject(Router);
  private readonly localeStateService = inject(LocaleStateService);
  private readonly setupFinished = new Subject<void>();

  setupRouter(
    table: Routes,
    navigationRoutes: object,
    routeMap: Templates,
    locale = this.localeStateService.getLocale(),
  ): void {
    const words = getRouteTranslations(locale);
    const localise = (path: string) => localisePath(path, locale, words);
    for (const templates of [BaseRoutes, navigationRoutes, routeMap]) {
      this.localiseTemplates(templates as Templates, localise);
    }
    this.router.resetConfig(table.map((route) => localiseRoute(route, localise)));
    this.setupFinished.next();
  }

  /**
   * Emits when a path table has been installed after the subscription. An earlier installation is not
   * emitted, because its listener would navigate too early.
   */
  getRouterSetupFinishedObservable(): Observable<void> {
    return this.setupFinished.asObservable();
  }

  private localiseTemplates(templates: Templates, localise: (path: string) => string): void {
    const texts = originals.get(templates) ?? ownTexts(templates);
    originals.set(templates, texts);
    for (const [key, template] of Object.entries(texts)) templates[key] = localise(template);
  }
}

function ownTexts(templates: Templates): Templates {
  return Object.fromEntries(
    Object.getOwnPropertyNames(templates)
      .filter((key) => key !== 'name' && typeof templates[key] === 'string')
      .map((key) => [key, templates[key]]),
  );
}

/** Replaces the first segment "locale" by the language, and every word of the path by its translation. */
function localisePath(path: string, locale: string, words: Record<string, string>): string {
  return path
    .split('/')
    .map((segment) => (segment === 'locale' ? locale : (words[segment] ?? segment)))
    .join('/');
}

/**
 * The installed paths also match their untranslated words, because links in the operator's
 * texts may contain them.
 */
function localiseRoute(route: Route, localise: (path: string) => string): Route {
  const localised: Route = { ...route };
  if (typeof route.redirectTo === 'string') localised.redirectTo = localise(route.redirectTo);
  if (route.children) {
    localised.children = route.children.map((child) => localiseRoute(child, localise));
  }
  const path = route.path;
  if (path === undefined || path === '' || path === '**' || localise(path) === path) {
    return localised;
  }
  delete localised.path;
  const forms = [localise(path), path].map((form) => form.split('/'));
  localised.matcher = (segments, group) => {
    const wholeAddress = !route.children && route.pathMatch !== 'prefix';
    if (wholeAddress && group.hasChildren()) return null;
    return firstMatch(forms, segments, wholeAddress);
  };
  return localised;
}

function firstMatch(
  forms: string[][],
  segments: UrlSegment[],
  wholeAddress: boolean,
): UrlMatchResult | null {
  for (const form of forms) {
    if (segments.length < form.length || (wholeAddress && segments.length > form.length)) continue;
    const posParams: Record<string, UrlSegment> = {};
    const fits = form.every((word, index) => {
      if (!word.startsWith(':')) return word === segments[index].path;
      posParams[word.slice(1)] = segments[index];
      return true;
    });
    if (fits) return { consumed: segments.slice(0, form.length), posParams };
  }
  return null;
}
