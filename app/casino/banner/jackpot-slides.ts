import { inject } from '@angular/core';
import { ParameterStore } from '../../platform/base/configuration/parameter-store';
import { isOn } from '../../platform/base/configuration/settings';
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

  const slide = (kind: JackpotBannerKind, mark: Mark, isOn: boolean): BannerEntry[] => {
    const order = ParameterStore.convertJackpotBannerOrderToken();
    const config = imageService.getConfigForJackpotBanner(kind, order);
    if (!isOn || !imageService.isJackpotBannerActive(config)) return [];
    const orderNumber = imageService.getJackpotBannerOrderNumber(config);
    // Without an id, because its picture is drawn here.
    const iImage = { id: 0, fileType: '', externalLink: null, active: true, orderNumber };
    return [{ iImage, [mark]: true }];
  };

  return (set) => ({
    ...set,
    ImageWithTranslations: [
      ...slide('FAZI', 'faziJackpot', faziJackpotService.isFaziJackpotActive()),
      ...slide('BONUS', 'jackpot', isOn('OVIX_SHOW_JACKPOT')),
      ...slide('EGT', 'egtJackpot', egtJackpotService.isEgtJackpotActive()),
      ...(set.ImageWithTranslations ?? []),
    ],
  });
}
