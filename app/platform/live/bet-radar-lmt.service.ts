import { Service, Signal, signal } from '@angular/core';
import { ParameterStore } from '../base/parameter-store';
import { callScript, loadScript } from '../start-up/outside-scripts';

/** An order to the tracker's script, with what it needs to know. */
type TrackerOrder =
  | ['addSticky' | 'removeSticky', brMatchId: number]
  | ['addWidget', sport: string, brMatchId: number, kind: 'match', form: 'MOBILE']
  | ['removeWidget', sport: string, brMatchId: number, kind: 'match'];

const page = globalThis as {
  /**
   * Defined by the tracker's script, which finds its places by itself: "#sr-scoreboard-" and
   * ".lmt-container-" with the id of the match, and "#sticky-lmt".
   */
  matchTracker?: (...order: TrackerOrder) => void;
};

/** A tracker on the page. */
export interface LmtWidget {
  /** "failed" when the provider's script did not come. */
  readonly state: Signal<'loading' | 'drawn' | 'failed'>;
}

/** The first provider of match trackers. His script draws into places of the page. */
@Service()
export class BetRadarLmtService {
  private readonly widgets = new Map<number, LmtWidget>();

  /** Loads the script ahead, so that the first tracker need not wait for it. */
  initLmt(): void {
    void loadScript(ParameterStore.getIcParameterValue('lmtUrl'));
  }

  initLmt3(): void {
    void loadScript(ParameterStore.getIcParameterValue('lmt_url3'));
  }

  addStickyLmt(brMatchId: number): void {
    void this.send('addSticky', brMatchId);
  }

  removeStickyLmt(brMatchId: number): void {
    void this.send('removeSticky', brMatchId);
  }

  /** Draws the tracker of a match. The one that the match already has gives way. */
  addWidget(sport: string, brMatchId: number, kind: 'match', form: 'MOBILE'): LmtWidget {
    this.removeWidget(this.widgets.get(brMatchId), sport, brMatchId, kind);
    const state = signal<'loading' | 'drawn' | 'failed'>('loading');
    const widget = { state };
    this.widgets.set(brMatchId, widget);
    void this.send('addWidget', sport, brMatchId, kind, form).then((isSent) =>
      state.set(isSent ? 'drawn' : 'failed'),
    );
    return widget;
  }

  /** Without a widget, or with one that has given way, nothing happens. */
  removeWidget(
    widget: LmtWidget | undefined,
    sport: string,
    brMatchId: number,
    kind: 'match',
  ): void {
    if (!widget || this.widgets.get(brMatchId) !== widget) return;
    this.widgets.delete(brMatchId);
    void this.send('removeWidget', sport, brMatchId, kind);
  }

  /** Orders wait for the script and reach it one after the other; false when it does not come. */
  private async send(...order: TrackerOrder): Promise<boolean> {
    const isNewer = ParameterStore.getIcParameterValue('enable_lmt3') === 'true';
    const address = ParameterStore.getIcParameterValue(isNewer ? 'lmt_url3' : 'lmtUrl');
    if (!(await loadScript(address))) return false;
    callScript(() => page.matchTracker?.(...order));
    return true;
  }
}
