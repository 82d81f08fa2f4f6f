import { Component, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { switchMap } from 'rxjs';
import { ImageService } from '../../platform/content/image.service';
import { BannerStripComponent } from '../../shared/banners/banner-strip.component';
import { shownBanners } from '../../shared/banners/shown-banners';

/** The banners between the home rooms of a lobby. */
@Component({
  selector: 'tq-in-lobby-banner',
  template: `
    @if (banners()?.length !== 0) {
      <tq-banner-strip [slidesOnTablet]="1" [banners]="banners()" />
    }
  `,
  styleUrl: './in-lobby-banner.component.css',
  imports: [BannerStripComponent],
})
export class InLobbyBannerComponent {
  private readonly imageService = inject(ImageService);

  /** Kind of the lobby: "classic", "unified", "live" or "virtual" */
  readonly implementation = input.required<string>();

  private readonly set = toSignal(
    toObservable(this.implementation).pipe(
      switchMap((kind) => {
        if (kind === 'live') return this.imageService.getLiveInLobbyBannerImages();
        if (kind === 'virtual') return this.imageService.getVirtualInLobbyBannerImages();
        return this.imageService.getSlotInLobbyBannerImages();
      }),
    ),
  );
  protected readonly banners = computed(() => {
    const set = this.set();
    return set && shownBanners(set);
  });
}
