import { Service } from '@angular/core';
import { Observable, Subject } from 'rxjs';

/** Tells when any page starts and stops scrolling. */
@Service()
export class IonScrollListenerService {
  private readonly contentScroll = new Subject<string>();

  sendContentScrollEvent(event: string): void {
    this.contentScroll.next(event);
  }

  getContentScrollEvent(): Observable<string> {
    return this.contentScroll.asObservable();
  }
}
