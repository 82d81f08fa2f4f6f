import { computed, inject, Signal } from '@angular/core';
import { ParameterStore } from '../../platform/base/configuration/parameter-store';
import { isSwitchedOn } from '../../platform/base/configuration/settings';
import { EgtJackpotService } from '../../platform/casino/egt-jackpot.service';
import { FaziJackpotService } from '../../platform/casino/fazi-jackpot.service';
import type {
  BannerEntry,
  BannerImage,
  JackpotBannerKind,
} from '../../platform/content/banner-image';
import { ImageService } from '../../platform/content/image.service';
import { followJackpots } from '../jackpots/follow-jackpots';

type Mark = 'jackpot' | 'egtJackpot' | 'faziJackpot';

/** Adds the slides of the running jackpots to a copy of the banners, at the places that the operator has set. */
export function jackpotSlides(): (set: BannerImage) => BannerImage {
  followJackpots();
  const imageService = inject(ImageService);
  const egtJackpotService = inject(EgtJackpotService);
  const faziJackpotService = inject(FaziJackpotService);

  // Each slide is made once: the strip of banners knows it again when others come or go.
  const slide = (
    kind: JackpotBannerKind,
    mark: Mark,
    isRunning: () => boolean,
  ): Signal<BannerEntry[]> =>
    computed(() => {
      const order = ParameterStore.convertJackpotBannerOrderToken();
      const config = imageService.getConfigForJackpotBanner(kind, order);
      if (!isRunning() || !imageService.isJackpotBannerActive(config)) return [];
      const orderNumber = imageService.getJackpotBannerOrderNumber(config);
      // Without an id, because its picture is drawn here.
      const iImage = { id: 0, fileType: '', externalLink: null, active: true, orderNumber };
      return [{ iImage, [mark]: true }];
    });
  const slides = [
    slide('FAZI', 'faziJackpot', () => faziJackpotService.isFaziJackpotActive()),
    slide('BONUS', 'jackpot', () => isSwitchedOn('OVIX_SHOW_JACKPOT')),
    slide('EGT', 'egtJackpot', () => egtJackpotService.isEgtJackpotActive()),
  ];

  return (set) => ({
    ...set,
    ImageWithTranslations: [
      ...slides.flatMap((entries) => entries()),
      ...(set.ImageWithTranslations ?? []),
    ],
  });
}
