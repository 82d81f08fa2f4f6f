import { HttpClient } from '@angular/common/http';
import { inject, Service, signal } from '@angular/core';
import { firstValueFrom, Observable, ReplaySubject } from 'rxjs';
import { DomainService } from '../base/domain.service';
import { retryBriefly } from '../base/retry-pause';
import { BetPage, BetPages, OfferDefinitions } from './definitions';
import type { BetLine, BetPick, BetPickGroup, BetPickGroupPosition } from './offer-records';

interface BetData {
  betLines: BetLine[];
  betPickGroupMap: Map<string, BetPickGroup>;
}

/** Names of lines, groups and picks, and the pages that place the groups. */
@Service()
export class BetPickService {
  private readonly http = inject(HttpClient);
  private readonly address = `${inject(DomainService).getAddress()}/offer`;

  // Signals, so that texts on the screen change with the language.
  private readonly betData = signal<BetData | undefined>(undefined);
  private readonly pages = signal<BetPages | undefined>(undefined);
  /** By key, and by key and group. */
  private betPicks = new Map<string, BetPick>();
  /** By tip type and sport, without the groups that mix picks of others. */
  private homeGroups = new Map<string, BetPickGroup>();
  private readonly definitionsLoaded = new ReplaySubject<true>(1);
  private readonly pagesLoaded = new ReplaySubject<true>(1);
  private readonly newestLoads = new Map<string, Promise<unknown>>();

  /** Emits after each load of the definitions: `data` is there. */
  readonly isBetPickDataReady: Observable<true> = this.definitionsLoaded.asObservable();
  /** Emits after each load of the page layouts. */
  readonly getLiveTopSubject: Observable<true> = this.pagesLoaded.asObservable();

  /** Replaced as a whole with each load; absent before the first. */
  get data(): BetData | undefined {
    return this.betData();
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

  /** Terminals have layouts of their own; phone and desktop share theirs. */
  async initializeBetPages(kind: 'kiosk' | 'mob'): Promise<void> {
    const pages = await this.load<BetPages>('pages', { kind });
    if (!pages) return;
    this.pages.set(pages);
    this.pagesLoaded.next(true);
  }

  getBetPickGroupByKey(id: number | string): BetPickGroup | undefined {
    return this.data?.betPickGroupMap.get(String(id));
  }

  /** `key` is tip type code + "_" + sport. Without a group: any group's pick of that key. */
  getBetPickByKey(key: string, groupId?: number | string): BetPick | undefined {
    // Redraws the caller after a new load.
    this.betData();
    return this.betPicks.get(groupId === undefined ? key : pickKey(key, groupId));
  }

  /** The parameter at whose special value a match without bet map holds its odd of this tip type. */
  getHandicapParam(tipTypeCode: number | string, sport: string): string | undefined {
    return this.homeGroups.get(`${tipTypeCode}_${sport}`)?.handicapParam;
  }

  /** The group that a tip type belongs to, also when it is shown in a mixed one. */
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

  getLiveTopBetPickGroupPositionList(
    sport: string,
    phase: string,
  ): BetPickGroupPosition[] | undefined {
    return this.getPositions('liveTop', sport, phase);
  }

  /** A phase without a layout of its own has the usual one. */
  getLiveSpecialBetPickGroupPositionList(
    sport: string,
    phase?: string,
  ): BetPickGroupPosition[] | undefined {
    return (
      this.getPositions('liveSpecial', sport, phase ?? 'DEFAULT') ??
      this.getPositions('liveSpecial', sport, 'DEFAULT')
    );
  }

  /** The layout of the live lists by sport, then by phase, in column order. */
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
    return this.pages()?.[page][sport]?.[phase];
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

  /** Undefined when a later call asked for the same again, perhaps in another language. */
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
