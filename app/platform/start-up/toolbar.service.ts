import { HttpClient } from '@angular/common/http';
import { inject, Service, signal } from '@angular/core';
import { NavigationStart, Router } from '@angular/router';
import { TranslateService } from '@ngx-translate/core';
import {
  catchError,
  filter,
  finalize,
  map,
  merge,
  Observable,
  of,
  Subject,
  take,
  takeUntil,
} from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { ViewType } from '../base/configuration/global-config';
import { answeredInTime } from '../base/requests/answered-in-time';
import { Polled } from '../base/requests/polled';
import { defaultLobby, LobbyImplementation, LobbyInfoMap } from '../casino/lobby-info';
import { LobbyService } from '../casino/lobby.service';
import { ToolbarItem, ToolbarRouteMap } from './toolbar-item';
import { toolbarPath } from './toolbar-path';

export interface ToolbarOptions {
  casinoEnabled: boolean;
  navMenuConfigEnabled: boolean;
  sideMenuConfigEnabled: boolean;
}

export interface ToolbarAlert {
  header: string;
  message: string;
}

interface ToolbarConfiguration {
  toolbar: ToolbarItem[];
  stack: ToolbarItem[] | null;
}

/** A tap that nothing has answered by then looks as if it had missed. */
const patienceSeconds = 8;

/**
 * The slots that the operator has configured for toolbar, side menu and landing page, and their targets.
 */
@Service()
export class ToolbarService {
  private readonly http = inject(HttpClient);
  private readonly domainService = inject(DomainService);
  private readonly lobbyService = inject(LobbyService);
  private readonly router = inject(Router);
  private readonly translateService = inject(TranslateService);

  private readonly configuration = new Polled<ToolbarConfiguration>();
  private readonly landingTiles = new Polled<ToolbarItem[]>();
  private readonly navigation = new Subject<string>();
  private readonly alerts = new Subject<ToolbarAlert>();
  private readonly taps = new Subject<void>();
  /** Whether the player has tapped a slot that cannot be opened yet. */
  readonly isTapWaiting = signal(false);
  private routes: ToolbarRouteMap | undefined;
  private lobbies: LobbyInfoMap = new Map();

  constructor() {
    this.lobbyService.getILobbiesInfo().subscribe((lobbies) => (this.lobbies = lobbies));
  }

  init(routes: ToolbarRouteMap): void {
    this.routes = routes;
  }

  pollResponsiveToolbarConfig(language: string, viewType: ViewType, options: ToolbarOptions): void {
    const params = { language, viewType, ...options };
    this.configuration.poll(this.request('toolbar', params), { toolbar: [], stack: null });
  }

  pollLandingHomeConfigWithResourceId(viewType: ViewType): void {
    this.landingTiles.poll(this.request('landing-tiles', { viewType }), []);
  }

  /**
   * Emits nothing until loaded, and [] when nothing is configured. It also emits
   * after a change of language.
   */
  getToolbarConfiguration(): Observable<ToolbarItem[]> {
    return this.configuration.changes.pipe(map(({ toolbar }) => toolbar));
  }

  getToolbarStackConfiguration(): Observable<ToolbarItem[] | null> {
    return this.configuration.changes.pipe(map(({ stack }) => stack));
  }

  getLandingPageConfiguration(): Observable<ToolbarItem[] | null> {
    return this.landingTiles.changesFromNull;
  }

  generatePageNavigationRoute(item: ToolbarItem, lobbies?: LobbyInfoMap | null): string {
    return this.routes ? toolbarPath(item, this.routes, lobbies ?? this.lobbies) : '';
  }

  /**
   * Only the lobbies tell where one of them is, and the player may want it before they have come. Emits them then,
   * unless he has tapped another slot or set out for another page meanwhile.
   */
  awaitLobbies(): Observable<LobbyInfoMap> {
    const leaves = this.router.events.pipe(filter((event) => event instanceof NavigationStart));
    return this.lobbyService.getILobbiesInfo().pipe(take(1), takeUntil(merge(this.taps, leaves)));
  }

  processToolbarNavigation(item: ToolbarItem, lobbies?: LobbyInfoMap | null): void {
    this.taps.next();
    const isKnown = lobbies || item.type !== 'LOBBY';
    const known = isKnown
      ? of(lobbies)
      : answeredInTime(this.awaitLobbies(), patienceSeconds).pipe(catchError(() => of(null)));
    this.isTapWaiting.set(!isKnown);
    known
      .pipe(finalize(() => this.isTapWaiting.set(false)))
      .subscribe((all) => this.open(item, all));
  }

  processLandingPageNavigation(item: ToolbarItem, lobbies?: LobbyInfoMap | null): void {
    this.processToolbarNavigation(item, lobbies);
  }

  /**
   * Opens the default lobby of a kind by its short path. Callers navigate to that path too, and two
   * different targets would compete.
   */
  findFirstLobbyImplementationAndOpen(
    implementation: LobbyImplementation,
    lobbies: LobbyInfoMap,
  ): void {
    const LOBBY_CODE = defaultLobby(lobbies, implementation)?.code;
    const params = LOBBY_CODE ? { LOBBY_CODE } : null;
    this.processToolbarNavigation({ type: 'LOBBY', caption: '', iconId: '', params }, lobbies);
  }

  /** Paths of the client, and addresses that the operator has written for a slot or tile. */
  navigateObservable(): Observable<string> {
    return this.navigation.asObservable();
  }

  getAlertSubject(): Observable<ToolbarAlert> {
    return this.alerts.asObservable();
  }

  private open(item: ToolbarItem, lobbies?: LobbyInfoMap | null): void {
    const route = this.generatePageNavigationRoute(item, lobbies);
    if (!route) {
      this.alerts.next({
        header: this.translateService.instant('toolbar.unavailable') as string,
        message: this.translateService.instant('toolbar.unavailable_text') as string,
      });
    } else this.navigation.next(route);
  }

  private request<T>(name: string, params: Record<string, string | boolean>): Observable<T> {
    return this.http.get<T>(`${this.domainService.getAddress()}/${name}.json`, { params });
  }
}
