import { inject, Service } from '@angular/core';
import { Subscription } from 'rxjs';
import { isOn } from '../../platform/base/configuration/settings';
import {
  DataLayerDimensionsService,
  type DataLayerEvent,
} from '../../platform/base/outside/data-layer-dimensions.service';
import { NativeBridge } from '../../platform/native/native-bridge';
import { PlatformService } from '../platform-checks/platform.service';

/** Tells the phone's analytics of the events that the tag manager gets. */
@Service()
export class FirebaseAnalyticsService {
  private readonly nativeBridge = inject(NativeBridge);
  private readonly platformService = inject(PlatformService);
  private readonly dataLayer = inject(DataLayerDimensionsService);
  private events = Subscription.EMPTY;

  async initialize(): Promise<void> {
    if (isOn('disableFirebaseAnalytics')) return;
    if (!this.platformService.isApplication()) return;
    this.events.unsubscribe();
    this.events = this.dataLayer.getDispatchedEvents().subscribe((event) => {
      this.logEvent(event).catch((error: unknown) => console.error('Event not logged', error));
    });
  }

  logEvent(event: DataLayerEvent): Promise<void> {
    return this.nativeBridge.logAnalyticsEvent({ name: event.event, params: { ...event } });
  }
}
