import { inject, Service } from '@angular/core';
import { Observable, Subject } from 'rxjs';
import { CookiesPolicyService } from './cookies-policy.service';

export interface DataLayerEvent {
  event: string;
  [field: string]: unknown;
}

/** Adds events to the list that the tag manager reads. It also gets events from before it was loaded. */
@Service()
export class DataLayerDimensionsService {
  private readonly cookiesPolicyService = inject(CookiesPolicyService);
  private readonly dispatched = new Subject<DataLayerEvent>();

  /** What happens without the visitor's consent is forgotten, so that a later one does not reveal it. */
  dispatch(event: DataLayerEvent): void {
    if (!this.cookiesPolicyService.allows('tagManager')) return;
    const page = globalThis as { dataLayer?: DataLayerEvent[] };
    (page.dataLayer ??= []).push(event);
    this.dispatched.next(event);
  }

  getDispatchedEvents(): Observable<DataLayerEvent> {
    return this.dispatched.asObservable();
  }
}
