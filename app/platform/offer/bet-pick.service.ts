import { HttpClient } from '@angular/common/http';
import { inject, Service, signal } from '@angular/core';
import { firstValueFrom, Observable, ReplaySubject } from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { ViewTypeService } from '../base/page/view-type.service';
import { retryBriefly } from '../base/requests/retry-pause';
import { BetPage, BetPages, OfferDefinitions } from './definitions';
import type { BetLine, BetPick, BetPickGroup, BetPickGroupPosition } from './offer-records';

interface BetData {
  betLines: BetLine[];
  betPickGroupMap: Map<string, BetPickGroup>;
}

/** The definitions of lines, groups and picks, and the pages on which the groups stand. */
@Service()
export class BetPickService {
  private readonly http = inject(HttpClient);
  private readonly address = `${inject(DomainService).getAddress()}/offer`;
  private readonly viewTypeService = inject(ViewTypeService);

  // Signals, so that texts on the screen change when the language does.
  private readonly betData = signal<BetData | undefined>(undefined);
  private readonly pages = signal<BetPages | undefined>(undefined);
  /** Each pick has two keys: with and without its group, see `getBetPickByKey`. */
  private betPicks = new Map<string, BetPick>();
  /**
   * The group of each tip type, by tip type and sport. Mixed groups, which show picks
   * of others, are left out.
   */
  private homeGroups = new Map<string, BetPickGroup>();
  private readonly definitionsLoaded = new ReplaySubject<true>(1);
  private readonly pagesLoaded = new ReplaySubject<true>(1);
  private readonly newestLoads = new Map<string, Promise<unknown>>();

  /** Emits after each load of the definitions. `data` is set by then. */
  readonly isBetPickDataReady: Observable<true> = this.definitionsLoaded.asObservable();
  /** Emits after each load of the page layouts. */
  readonly getLiveTopSubject: Observable<true> = this.pagesLoaded.asObservable();

  /** Replaced completely with each load; undefined before the first one. */
  get data(): BetData | undefined {
    return this.betData();
  }

  /** Loads the definitions and the pages for this kind of device. */
  initialize(): Promise<unknown> {
    const isKiosk = this.viewTypeService.getViewTypeValueForFeature('betPage') === 'KIOSK';
    return Promise.all([
      this.initializeBetPick(),
      this.initializeBetPages(isKiosk ? 'kiosk' : 'mob'),
    ]);
  }

  async initializeBetPick(): Promise<void> {
    const definitions = await this.load<OfferDefinitions>('definitions', {});
    if (!definitions) return;
    this.readPicks(definitions);
    this.betData.set({
      betLines: definitions.betLines,
      betPickGroupMap: new Map(definitions.groups.map((group) => [String(group.id), group])),
    });
    this.definitionsLoaded.next(true);
  }

  /** Betting-shop terminals have their own layouts. Phone and desktop share theirs. */
  async initializeBetPages(kind: 'kiosk' | 'mob'): Promise<void> {
    const pages = await this.load<BetPages>('pages', { kind });
    if (!pages) return;
    this.pages.set(pages);
    this.pagesLoaded.next(true);
  }

  getBetPickGroupByKey(id: number | string): BetPickGroup | undefined {
    return this.data?.betPickGroupMap.get(String(id));
  }

  /**
   * `key` is the tip type code + "_" + the sport. Without a group, it is the pick of
   * any group with that key.
   */
  getBetPickByKey(key: string, groupId?: number | string): BetPick | undefined {
    // Reading the signal makes the caller redraw after a new load.
    this.betData();
    return this.betPicks.get(groupId === undefined ? key : pickKey(key, groupId));
  }

  /**
   * Matches in lists have no bet map, only one odd per tip type. This is the parameter that
   * names its special value.
   */
  getHandicapParam(tipTypeCode: number | string, sport: string): string | undefined {
    return this.homeGroups.get(`${tipTypeCode}_${sport}`)?.handicapParam;
  }

  /** The group to which a tip type belongs, even when a mixed group shows it too. */
  getHomeGroup(tipTypeCode: number | string, sport: string): BetPickGroup | undefined {
    this.betData();
    return this.homeGroups.get(`${tipTypeCode}_${sport}`);
  }

  getPMTopBetPickGroupPositionList(
    sport: string,
    phase: string,
  ): BetPickGroupPosition[] | undefined {
    return this.getPositions('pmTop', sport, phase);
  }

  getPMBonusTipBetPickGroupPositionList(
    sport: string,
    phase: string,
  ): BetPickGroupPosition[] | undefined {
    return this.getPositions('pmBonusTip', sport, phase);
  }

  getPMSpecialBetPickGroupPositionList(
    sport: string,
    phase: string,
  ): BetPickGroupPosition[] | undefined {
    return this.getPositions('pmSpecial', sport, phase);
  }

  /** Phases without their own layout use the default one. */
  getLiveSpecialBetPickGroupPositionList(
    sport: string,
    phase?: string,
  ): BetPickGroupPosition[] | undefined {
    return (
      this.getPositions('liveSpecial', sport, phase ?? 'DEFAULT') ??
      this.getPositions('liveSpecial', sport, 'DEFAULT')
    );
  }

  /** The layout of the live lists: sport → phase → groups in column order. */
  getBetPageMapForLiveTop(): Map<string, Map<string, BetPickGroupPosition[]>> {
    return new Map(
      Object.entries(this.pages()?.liveTop ?? {}).map(([sport, phases]) => [
        sport,
        new Map(Object.entries(phases)),
      ]),
    );
  }

  private getPositions(
    page: BetPage,
    sport: string,
    phase: string,
  ): BetPickGroupPosition[] | undefined {
    return this.pages()?.[page]?.[sport]?.[phase];
  }

  private readPicks({ groups }: OfferDefinitions): void {
    this.betPicks = new Map();
    this.homeGroups = new Map();
    for (const group of groups) {
      const { id, sport, tipTypes, betPicks, displayType } = group;
      for (const [place, tipType] of tipTypes.entries()) {
        const key = `${tipType}_${sport}`;
        this.betPicks.set(pickKey(key, id), betPicks[place]);
        if (!this.betPicks.has(key)) this.betPicks.set(key, betPicks[place]);
        if (displayType !== 'MM' && !this.homeGroups.has(key)) this.homeGroups.set(key, group);
      }
    }
  }

  /** Undefined when a later call has requested the same again, perhaps in another language. */
  private async load<T>(name: string, params: Record<string, string>): Promise<T | undefined> {
    const request = this.http.get<T>(`${this.address}/${name}`, { params }).pipe(retryBriefly());
    const load = firstValueFrom(request);
    this.newestLoads.set(name, load);
    const answer = await load;
    return this.newestLoads.get(name) === load ? answer : undefined;
  }
}

function pickKey(key: string, groupId: number | string): string {
  return `${key}_${groupId}`;
}
