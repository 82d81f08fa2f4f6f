import { Service } from '@angular/core';
import { Observable, Subject } from 'rxjs';

export interface DataLayerEvent {
  event: string;
  [field: string]: unknown;
}

/** Adds events to the list that the tag manager reads. It also gets events from before it was loaded. */
@Service()
export class DataLayerDimensionsService {
  private readonly dispatched = new Subject<DataLayerEvent>();

  dispatch(event: DataLayerEvent): void {
    const page = globalThis as { dataLayer?: DataLayerEvent[] };
    (page.dataLayer ??= []).push(event);
    this.dispatched.next(event);
  }

  getDispatchedEvents(): Observable<DataLayerEvent> {
    return this.dispatched.asObservable();
  }
}
