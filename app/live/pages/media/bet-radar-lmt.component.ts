import {
  afterRenderEffect,
  booleanAttribute,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  signal,
  untracked,
} from '@angular/core';
import { BetRadarLmtService, LmtWidget } from '../../../platform/live/bet-radar-lmt.service';
import { firstScreenStands } from '../../../shared/after-first-screen';
import { isCovered } from './is-covered';
import { MediaBoxComponent } from './media-box.component';

/** The match tracker of the first provider, whose script draws into the elements of this component. */
@Component({
  selector: 'tq-bet-radar-lmt',
  templateUrl: './bet-radar-lmt.component.html',
  styles: ':host { display: block; }',
  imports: [MediaBoxComponent],
})
export class BetRadarLmtComponent {
  private readonly betRadarLmtService = inject(BetRadarLmtService);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly brMatchId = input.required<number>();
  readonly sport = input.required<string>();
  /** The lower tracker that stays in view while the page scrolls. */
  readonly lmtSticky = input(false, { transform: booleanAttribute });

  private readonly widget = signal<LmtWidget | undefined>(undefined);
  private readonly isDrawn = signal(false);
  private readonly isCovered = isCovered();
  private readonly tries = signal(0);
  protected readonly state = computed(() =>
    this.isDrawn() ? 'drawn' : this.widget()?.state() === 'failed' ? 'failed' : 'loading',
  );

  constructor() {
    // The script looks for the elements, so they must be on the page first.
    afterRenderEffect((onCleanup) => {
      const [brMatchId, sport] = [this.brMatchId(), this.sport()];
      this.tries();
      if (!firstScreenStands() || this.isCovered()) return;
      onCleanup(
        untracked(() =>
          this.lmtSticky() ? this.drawSticky(brMatchId) : this.draw(brMatchId, sport),
        ),
      );
    });
  }

  protected repeat(): void {
    this.tries.update((count) => count + 1);
  }

  private drawSticky(brMatchId: number): () => void {
    this.betRadarLmtService.addStickyLmt(brMatchId);
    return () => this.betRadarLmtService.removeStickyLmt(brMatchId);
  }

  private draw(brMatchId: number, sport: string): () => void {
    // The script says nothing when it has drawn.
    const observer = new MutationObserver(() => this.isDrawn.set(true));
    for (const place of this.element.querySelectorAll('[class^=lmt-container]')) {
      observer.observe(place, { childList: true });
    }
    this.isDrawn.set(false);
    const widget = this.betRadarLmtService.addWidget(sport, brMatchId, 'match', 'MOBILE');
    this.widget.set(widget);
    return () => {
      observer.disconnect();
      this.betRadarLmtService.removeWidget(widget, sport, brMatchId, 'match');
    };
  }
}
