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
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { BetRadarLmtService, LmtWidget } from '../../../platform/live/bet-radar-lmt.service';
import { firstScreenStands } from '../../../shared/after-first-screen';
import { isCovered } from '../../../shared/page-base/is-covered';
import { MediaBoxComponent } from './media-box.component';

/** The match tracker of the first provider, whose script draws into the elements of this component. */
@Component({
  selector: 'tq-bet-radar-lmt',
  templateUrl: './bet-radar-lmt.component.html',
  styleUrl: './bet-radar-lmt.component.css',
  // Scoped styles do not reach elements that are made in code.
  encapsulation: ViewEncapsulation.None,
  imports: [MediaBoxComponent],
})
export class BetRadarLmtComponent {
  private readonly betRadarLmtService = inject(BetRadarLmtService);

  readonly brMatchId = input.required<number>();
  readonly sport = input.required<string>();
  /** The lower tracker that stays in view while the page scrolls. */
  readonly lmtSticky = input(false, { transform: booleanAttribute });

  private readonly places = viewChild.required<ElementRef<HTMLElement>>('places');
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
    const place = this.addPlace({ id: 'sticky-lmt' });
    this.betRadarLmtService.addStickyLmt(brMatchId);
    return () => {
      this.betRadarLmtService.removeStickyLmt(brMatchId);
      place.remove();
    };
  }

  private draw(brMatchId: number, sport: string): () => void {
    const places = [
      this.addPlace({ id: `sr-scoreboard-${brMatchId}`, className: 'lmt-container-1' }),
      this.addPlace({ className: `lmt-container-2 lmt-container-${brMatchId}` }),
    ];
    // The script says nothing when it has drawn.
    const observer = new MutationObserver(() => this.isDrawn.set(true));
    for (const place of places) observer.observe(place, { childList: true });
    this.isDrawn.set(false);
    const widget = this.betRadarLmtService.addWidget(sport, brMatchId, 'match', 'MOBILE');
    this.widget.set(widget);
    return () => {
      observer.disconnect();
      this.betRadarLmtService.removeWidget(widget, sport, brMatchId, 'match');
      for (const place of places) place.remove();
    };
  }

  /**
   * The script finds its places by these names. A covered page keeps its elements, so each place is removed
   * with its tracker. Otherwise the script would draw into the covered page.
   */
  private addPlace(names: { id?: string; className?: string }): HTMLElement {
    const place = Object.assign(document.createElement('div'), names);
    this.places().nativeElement.append(place);
    return place;
  }
}
