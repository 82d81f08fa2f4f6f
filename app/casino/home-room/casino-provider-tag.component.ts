import { Component, computed, inject, input } from '@angular/core';
import type { CasinoRoom } from '../../platform/casino/lobby';
import { ImageService } from '../../platform/content/image.service';

/**
 * The tile of a room, such as that of a maker of games. Listen to its `click`. Rooms without a picture show their
 * name. As `tq-casino-lobby-tag`, it is a square that the picture fills.
 */
@Component({
  selector: 'tq-casino-provider-tag, tq-casino-lobby-tag',
  template: `
    <button type="button">
      @if (picture(); as picture) {
        <img [src]="picture" [alt]="casinoRoom().label" />
      }
      <span>{{ casinoRoom().label }}</span>
    </button>
  `,
  styleUrl: './casino-provider-tag.component.css',
})
export class CasinoProviderTagComponent {
  private readonly imageService = inject(ImageService);

  readonly casinoRoom = input.required<CasinoRoom>();
  protected readonly picture = computed(() => {
    const { imageId, imageFileType } = this.casinoRoom();
    return imageId && this.imageService.getImageSrc(imageId, imageFileType || '.jpeg');
  });
}
