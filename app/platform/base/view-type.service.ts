import { Service } from '@angular/core';
import { Observable } from 'rxjs';
import { StateValue } from './state-value';
import { GlobalConfig, ViewType } from './global-config';

const desktopWindow = '(min-width: 1024px)';
const mobileDevice = /Mobi|Android|webOS|iPhone|iPad|iPod|BlackBerry|IEMobile|Opera Mini/i;

export const isMobileDevice = (): boolean => mobileDevice.test(navigator.userAgent);

export const fitsDesktop = (): boolean => matchMedia(desktopWindow).matches && !isMobileDevice();

/**
 * Whether the client has the layout of the phone or of the desktop. This can change with
 * the size of the window.
 */
@Service()
export class ViewTypeService {
  private readonly window = matchMedia(desktopWindow);
  private readonly state = new StateValue<ViewType>(this.decide());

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

  /** The configuration or the kiosk mode can choose another layout for a single feature. */
  getViewTypeValueForFeature(feature: 'betPage' | 'lobby' | 'images'): ViewType | 'KIOSK' {
    return GlobalConfig.properties.applicationTypeOverrider?.[feature] ?? this.state.get();
  }

  private decide(): ViewType {
    return fitsDesktop() ? 'DESKTOP' : 'MOBILE';
  }
}
