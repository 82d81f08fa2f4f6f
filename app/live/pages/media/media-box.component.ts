import { afterRenderEffect, Component, inject, input, linkedSignal, output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { filter } from 'rxjs';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { operatorIsBack } from '../../../platform/base/requests/retry-pause';
import { isCovered } from '../../../shared/page-base/is-covered';
import { LiveSpecialService, LiveViewType } from '../../state/live-special.service';

/** After this time a picture that has not come counts as missing. */
const patienceMs = 10_000;

/**
 * The place of a tracker or a video. It says when the picture is still loading or cannot be loaded. On the
 * desktop it has a title with a button that closes it.
 */
@Component({
  selector: 'tq-media-box',
  templateUrl: './media-box.component.html',
  styleUrl: './media-box.component.css',
  imports: [TranslatePipe],
  host: { class: 'lmt-container', '[class.desktop]': 'viewTypeService.isViewTypeDesktop()' },
})
export class MediaBoxComponent {
  private readonly liveSpecialService = inject(LiveSpecialService);
  protected readonly viewTypeService = inject(ViewTypeService);

  readonly heading = input.required<string>();
  readonly state = input.required<'loading' | 'drawn' | 'failed'>();
  /** What the player reads when there is no picture. */
  readonly failure = input.required<string>();
  readonly tryAgain = output();

  private readonly isCovered = isCovered();
  protected readonly isMissing = linkedSignal(() => !this.isCovered() && this.state() === 'failed');

  constructor() {
    afterRenderEffect((onCleanup) => {
      if (this.state() !== 'loading' || this.isMissing() || this.isCovered()) return;
      const timer = setTimeout(() => this.isMissing.set(true), patienceMs);
      onCleanup(() => clearTimeout(timer));
    });
    operatorIsBack
      .pipe(
        filter(() => this.isMissing()),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.repeat());
  }

  protected repeat(): void {
    this.isMissing.set(false);
    this.tryAgain.emit();
  }

  protected close(): void {
    this.liveSpecialService.updateLiveActiveView(LiveViewType.EMPTY);
  }
}
