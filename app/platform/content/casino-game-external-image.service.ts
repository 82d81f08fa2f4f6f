import { inject, Service, Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { map } from 'rxjs';
import { type CasinoGame, gameKey } from '../casino/casino-game';
import type { LobbyGame } from '../casino/lobby';
import type { BannerImage } from './banner-image';
import { ImageService } from './image.service';

/** Stands for a game without a picture: a plain surface with a dice. */
const neutralPicture = '/assets/casino/no-picture.svg';

const notKnown = new Map<string, string>();

/** The pictures of the casino games. */
@Service()
export class CasinoGameExternalImageService {
  private readonly imageService = inject(ImageService);

  /** `gameKey` → address. Empty until the pictures are known. */
  readonly addresses: Signal<Map<string, string>> = toSignal(
    // As soon as they come: a lobby that waits for its games has the time.
    this.imageService.getCasinoGameImages().pipe(map((images) => this.readAddresses(images))),
    { initialValue: notKnown },
  );

  /**
   * Most lists leave out games without a picture. Each game has its place until the pictures are known, and where the
   * operator has none at all.
   */
  mayHavePicture({ casinoGame }: LobbyGame): boolean {
    const addresses = this.addresses();
    return addresses.size === 0 || addresses.has(gameKey(casinoGame));
  }

  /** The address of the game's picture. Empty until the pictures are known. */
  getPicture(game: CasinoGame): string {
    const addresses = this.addresses();
    return addresses.get(gameKey(game)) ?? (addresses === notKnown ? '' : neutralPicture);
  }

  private readAddresses({ ImageWithTranslations: images = [] }: BannerImage): Map<string, string> {
    const addresses = new Map<string, string>();
    for (const { casinoGame, iImage } of images) {
      if (!casinoGame) continue;
      const address = this.imageService.getImageSrc(iImage.id, iImage.fileType);
      addresses.set(gameKey(casinoGame), address);
    }
    return addresses;
  }
}
