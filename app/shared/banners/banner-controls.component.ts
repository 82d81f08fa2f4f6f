import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { EndlessStrip } from './endless-strip';

/** Arrows and bullets over a strip of banners, for players who cannot swipe. */
@Component({
  selector: 'tq-banner-controls',
  templateUrl: './banner-controls.component.html',
  styleUrls: ['../scrolling/bullets.css', './banner-controls.component.css'],
  imports: [TranslatePipe],
})
export class BannerControlsComponent {
  readonly strip = input.required<EndlessStrip>();

  protected readonly bullets = computed(() => Array<undefined>(this.strip().slideCount));
}
