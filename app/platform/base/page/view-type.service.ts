import { Service, Signal, signal } from '@angular/core';
import { Observable } from 'rxjs';
import type { ViewType } from '../configuration/global-config';
import { settingOf } from '../configuration/settings';
import { StateValue } from '../state/state-value';
import { desktopWindow, fitsDesktop } from './fits-desktop';

/** From these widths on, a layout has room for more columns: on tablets and on large screens. */
const wideWindows = { MOBILE: '(width >= 43.75em)', DESKTOP: '(width >= 106.25em)' };

function followWindow(query: string): Signal<boolean> {
  const window = matchMedia(query);
  const matches = signal(window.matches);
  window.addEventListener('change', () => matches.set(window.matches));
  return matches.asReadonly();
}

/**
 * Whether the client has the layout of the phone or of the desktop. This can change with
 * the size of the window.
 */
@Service()
export class ViewTypeService {
  private readonly window = matchMedia(desktopWindow);
  private readonly state = new StateValue<ViewType>(this.decide());
  private readonly wide = {
    MOBILE: followWindow(wideWindows.MOBILE),
    DESKTOP: followWindow(wideWindows.DESKTOP),
  };

  constructor() {
    this.window.addEventListener('change', () => {
      const viewType = this.decide();
      if (viewType !== this.state.get()) this.state.publish(viewType);
    });
  }

  getViewTypeAsObservable(): Observable<ViewType> {
    return this.state.changes;
  }

  getViewTypeValue(): ViewType {
    return this.state.get();
  }

  isViewTypeMobile(): boolean {
    return this.state.get() === 'MOBILE';
  }

  isViewTypeDesktop(): boolean {
    return this.state.get() === 'DESKTOP';
  }

  isWide(): boolean {
    return this.wide[this.state.get()]();
  }

  /** The configuration or the kiosk mode can choose another layout for a single feature. */
  getViewTypeValueForFeature(feature: 'betPage' | 'lobby' | 'images'): ViewType | 'KIOSK' {
    return settingOf('applicationTypeOverrider')?.[feature] ?? this.state.get();
  }

  private decide(): ViewType {
    return fitsDesktop() ? 'DESKTOP' : 'MOBILE';
  }
}
