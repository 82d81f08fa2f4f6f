import { HttpClient } from '@angular/common/http';
import { inject, Service, signal } from '@angular/core';
import { firstValueFrom, Observable, ReplaySubject } from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { LocaleStateService } from '../base/page/locale-state.service';
import { retryBriefly, retryUntilAnswered } from '../base/requests/retry-pause';
import { PageTags } from './page-tags';
import { SportInfo } from './sport-info';

/** Names that the back end sends in the player's language. */
@Service()
export class TranslationsService {
  private readonly http = inject(HttpClient);
  private readonly domainService = inject(DomainService);
  private readonly localeStateService = inject(LocaleStateService);

  // Signals, so that names on the screen change when the language does.
  private readonly sports = signal<ReadonlyMap<string, SportInfo>>(new Map());
  /** Undefined until the names have arrived. */
  private readonly promoTags = signal<Map<string, string> | undefined>(undefined);
  private promoTagsLanguage: string | undefined;
  private pageTags: Record<string, PageTags> = {};
  private readonly sportsReady = new ReplaySubject<true>(1);
  private readonly pageTagsReady = new ReplaySubject<true>(1);

  /** Code of a promo tag → its display name. */
  get promoTagMap(): Map<string, string> {
    return this.promoTags() ?? new Map();
  }

  /** Empty while the names are on their way. A tag that has no name is shown by its code. */
  getPromoTagName(tag: string): string {
    return this.promoTags() ? (this.promoTagMap.get(tag) ?? tag) : '';
  }

  async initializeSports(): Promise<void> {
    await this.load<SportInfo[]>('sports', (sports) => {
      this.sports.set(new Map(sports.map((sport) => [sport.sportTypeCode, sport])));
      this.sportsReady.next(true);
    });
  }

  /** The operator has refused the names. What waits for them comes without. */
  goOnWithoutSports(): void {
    this.sportsReady.next(true);
  }

  initializeSeoTags(): void {
    this.loadAside<Record<string, PageTags>>('page-tags', (tags) => {
      const entries = Object.entries(tags).map(([path, page]) => [path.toLowerCase(), page]);
      this.pageTags = Object.fromEntries(entries) as typeof tags;
      this.pageTagsReady.next(true);
    });
  }

  /** Lists that show the names call it too, so that both come together. Each language is asked for once. */
  initializePromoTags(): void {
    const language = this.localeStateService.getLocale();
    if (language === this.promoTagsLanguage) return;
    this.promoTagsLanguage = language;
    this.loadAside<Record<string, string>>(
      'promo-tags',
      (names) => this.promoTags.set(new Map(Object.entries(names))),
      () => this.promoTags.update((names) => names ?? new Map()),
    );
  }

  isSportDataReady(): Observable<boolean> {
    return this.sportsReady.asObservable();
  }

  isSeoDataReady(): Observable<boolean> {
    return this.pageTagsReady.asObservable();
  }

  getSportByKey(sport: string): SportInfo | undefined {
    return this.sports().get(sport);
  }

  /** Accepts the key of a sport or its name. A name is returned as it is. */
  getSportName(sportOrName: string): string | undefined {
    const sports = this.sports();
    const byKey = sports.get(sportOrName)?.name;
    return byKey ?? [...sports.values()].find(({ name }) => name === sportOrName)?.name;
  }

  /** The whole name when the operator has no short one. */
  getShortName(sport: string): string | undefined {
    const names = this.sports().get(sport);
    return names?.shortName || names?.name;
  }

  /**
   * The tags for a path such as "sr/ponuda/fudbal/s", in capital or small letters. When it has none, those of
   * the nearest page above it.
   */
  getPageTags(path: string): PageTags | undefined {
    // The code of a lobby follows its path after a semicolon.
    const segments = path.toLowerCase().split(/(?=[/;])/);
    while (segments.length > 0) {
      const tags = this.pageTags[segments.join('')];
      if (tags) return tags;
      segments.pop();
    }
    return undefined;
  }

  private async load<T>(
    name: string,
    take: (answer: T) => void,
    retry = retryBriefly<T>(),
  ): Promise<void> {
    const language = this.localeStateService.getLocale();
    const request = this.http.get<T>(`${this.domainService.getAddress()}/${name}.json`).pipe(retry);
    const answer = await firstValueFrom(request);
    // The language has changed since the request, so this answer has the old names and is dropped.
    if (language === this.localeStateService.getLocale()) take(answer);
  }

  /**
   * For names that no screen waits for. Without a connection they come when it is back. `doWithout` is called
   * when the back end refuses them.
   */
  private loadAside<T>(name: string, take: (answer: T) => void, doWithout?: () => void): void {
    this.load(name, take, retryUntilAnswered<T>()).catch((error: unknown) => {
      console.error(`No ${name}`, error);
      doWithout?.();
    });
  }
}
