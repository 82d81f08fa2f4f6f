import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { combineLatest, map, Observable } from 'rxjs';
import { UserInfoService } from '../account/user-info.service';
import { DomainService } from '../base/configuration/domain.service';
import type { JackpotBannerOrder } from '../base/configuration/parameter-tables';
import { ViewTypeService } from '../base/page/view-type.service';
import { Polled, whenContentChanges } from '../base/requests/polled';
import { operatorIsBack } from '../base/requests/retry-pause';
import { PlatformStorage } from '../base/storage/platform-storage';
import {
  BannerImage,
  bannerPath,
  ImageSets,
  JackpotBannerConfig,
  JackpotBannerKind,
  RightBannerImages,
} from './banner-image';

const lastShowingKey = 'commercialImageShown';
const commercialPause = 12 * 60 * 60 * 1000;

/**
 * The operator's pictures. Their addresses are kept in memory, because templates ask
 * for them on every redraw.
 */
@Service()
export class ImageService {
  private readonly http = inject(HttpClient);
  private readonly storage = inject(PlatformStorage);
  private readonly viewTypeService = inject(ViewTypeService);
  private readonly userInfoService = inject(UserInfoService);
  private readonly platformAddress = inject(DomainService).getAddress();
  private readonly address = `${this.platformAddress}/img`;
  private readonly sets = new Polled<Partial<ImageSets>>();

  /**
   * Sets the two logos for elements with the class "logo-img": one for dark and one
   * for light backgrounds.
   */
  setLogo(kind: 'mobileDevice'): void {
    const { style } = document.documentElement;
    const set = (mark: string) => {
      for (const ground of ['dark', 'light']) {
        const address = `${this.address}/logo/${kind}-on-${ground}.svg${mark}`;
        style.setProperty(`--logo-on-${ground}`, `url(${address})`);
      }
    };
    set('');
    // Browsers ask again for a lost picture of a style only when its address has changed.
    operatorIsBack.subscribe(() => set(`#${Date.now()}`));
  }

  /** Call it again when the layout has changed: phone and desktop have pictures of their own. */
  pollAllImages(): void {
    const kind = this.viewTypeService.isViewTypeDesktop() ? 'D' : 'M';
    const address = `${this.platformAddress}/images.json`;
    this.sets.poll(this.http.get<ImageSets>(address, { params: { kind } }), {});
  }

  getImageSrc(id: number, fileType: string): string {
    return `${this.platformAddress}/${bannerPath({ id, fileType })}`;
  }

  getImageForResourceId(id: string): string {
    return `${this.address}/resources/${unquoted(id)}.svg`;
  }

  /** The flag of a league or league group; a neutral picture for an unknown id. */
  getImageSportSrc(imageId: string | undefined): string {
    // Not SVG: a tree shows sixty flags, and the browser handles each SVG like a page of its own.
    return `${this.address}/flags/${unquoted(imageId || 'none')}.webp`;
  }

  getCommercialImages(): Observable<BannerImage> {
    return this.getBanners('commercial');
  }

  /** Whether enough time has passed to show the start-up image to the visitor again. */
  async showCommercialImage(): Promise<boolean> {
    const lastShowing = await this.storage.get(lastShowingKey);
    return typeof lastShowing !== 'number' || Date.now() - lastShowing > commercialPause;
  }

  async setLastImageShowingTime(): Promise<void> {
    await this.storage.set(lastShowingKey, Date.now());
  }

  getHomeImages(): Observable<BannerImage> {
    return this.getBanners('home');
  }

  getLandingPageImages(): Observable<BannerImage> {
    return this.getBanners('landingPage');
  }

  getRightBannerImages(): Observable<RightBannerImages> {
    return this.getBanners('right');
  }

  getCasinoImages(): Observable<BannerImage> {
    return this.getBanners('casino');
  }

  getLiveCasinoImages(): Observable<BannerImage> {
    return this.getBanners('liveCasino');
  }

  getVirtualImages(): Observable<BannerImage> {
    return this.getBanners('virtual');
  }

  getSlotInLobbyBannerImages(): Observable<BannerImage> {
    return this.getBanners('slotInLobby');
  }

  getLiveInLobbyBannerImages(): Observable<BannerImage> {
    return this.getBanners('liveInLobby');
  }

  getVirtualInLobbyBannerImages(): Observable<BannerImage> {
    return this.getBanners('virtualInLobby');
  }

  /** Pictures of the casino games. */
  getCasinoGameImages(): Observable<BannerImage> {
    return this.get('casinoGame');
  }

  getConfigForJackpotBanner(
    kind: JackpotBannerKind,
    order: JackpotBannerOrder,
  ): JackpotBannerConfig {
    const orderNumber = order[kind];
    return { active: orderNumber !== undefined, orderNumber: orderNumber ?? 0 };
  }

  isJackpotBannerActive(config: JackpotBannerConfig): boolean {
    return config.active;
  }

  getJackpotBannerOrderNumber(config: JackpotBannerConfig): number {
    return config.orderNumber;
  }

  /** Whoever takes a break from play sees no advertising. */
  private getBanners<Name extends keyof ImageSets>(
    name: Name,
  ): Observable<ImageSets[Name] | object> {
    return combineLatest([this.get(name), this.userInfoService.getUserInfoSubs()]).pipe(
      map(([set, player]) => (player?.selfExcluded ? {} : set)),
    );
  }

  /** After a new answer, only the places whose pictures have changed are redrawn. */
  private get<Name extends keyof ImageSets>(name: Name): Observable<ImageSets[Name]> {
    return this.sets.changes.pipe(
      map((sets): ImageSets[Name] => sets[name] ?? {}),
      whenContentChanges(),
    );
  }
}

/** The addresses are used in CSS without quotes, so they must not contain quotes, brackets or spaces. */
function unquoted(id: string): string {
  return encodeURIComponent(id).replace(/['()]/g, (sign) => `%${sign.charCodeAt(0).toString(16)}`);
}
