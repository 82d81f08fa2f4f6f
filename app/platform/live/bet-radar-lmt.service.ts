import { Service, Signal, signal } from '@angular/core';
import { isOn, textOf } from '../base/configuration/settings';
import { callScript, loadScript } from '../base/outside/outside-scripts';

/** A command for the tracker's script, with its parameters. */
type TrackerOrder =
  | ['addSticky' | 'removeSticky', brMatchId: number]
  | ['addWidget', sport: string, brMatchId: number, kind: 'match', form: 'MOBILE']
  | ['removeWidget', sport: string, brMatchId: number, kind: 'match'];

const page = globalThis as {
  /**
   * The tracker's script defines this function. It draws into the elements "#sr-scoreboard-" and
   * ".lmt-container-", each followed by the id of the match, and into "#sticky-lmt".
   */
  matchTracker?: (...order: TrackerOrder) => void;
};

/** A tracker on the page. */
export interface LmtWidget {
  /** "failed" when the provider's script could not be loaded. */
  readonly state: Signal<'loading' | 'drawn' | 'failed'>;
}

/** The first provider of match trackers. His script draws into elements of the page. */
@Service()
export class BetRadarLmtService {
  private readonly widgets = new Map<number, LmtWidget>();

  /** Loads the script early, so that the first tracker is drawn without waiting for it. */
  initLmt(): void {
    if (isOn('enable_lmt')) void loadScript(textOf('lmtUrl'));
    if (isOn('enable_lmt3')) void loadScript(textOf('lmt_url3'));
  }

  addStickyLmt(brMatchId: number): void {
    void this.send('addSticky', brMatchId);
  }

  removeStickyLmt(brMatchId: number): void {
    void this.send('removeSticky', brMatchId);
  }

  /** Draws the tracker of a match and removes the one that this match already has. */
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

  /** Does nothing without a widget, or when another one has already replaced it. */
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

  /**
   * Sends a command when the script has loaded, in the order of the calls. Returns false when the
   * script cannot be loaded.
   */
  private async send(...order: TrackerOrder): Promise<boolean> {
    const isNewer = isOn('enable_lmt3');
    const address = textOf(isNewer ? 'lmt_url3' : 'lmtUrl');
    if (!(await loadScript(address))) return false;
    callScript(() => page.matchTracker?.(...order));
    return true;
  }
}
