import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { catchError, EMPTY, merge, Observable, of, Subject, switchMap } from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { WebsocketService } from '../base/feed/websocket.service';
import { answeredInTime } from '../base/requests/answered-in-time';
import { retryBriefly } from '../base/requests/retry-pause';
import type { SentDocument } from './document-records';

/** What has become of the documents with which the player proves who he is. */
@Service()
export class SentDocumentsService {
  private readonly http = inject(HttpClient);
  private readonly address = `${inject(DomainService).getAddress()}/account/documents`;
  // The operator tells his verdict with a notification.
  private readonly verdicts = inject(WebsocketService).whenOutdated('notification');
  private readonly uploads = new Subject<void>();

  /** The newest first, and anew after each change. */
  follow(): Observable<SentDocument[]> {
    return merge(of(null), this.verdicts, this.uploads).pipe(
      switchMap(() =>
        answeredInTime(this.http.get<SentDocument[]>(this.address).pipe(retryBriefly())).pipe(
          // The player can send documents all the same.
          catchError(() => EMPTY),
        ),
      ),
    );
  }

  /** The player has sent one more. */
  readAgain(): void {
    this.uploads.next();
  }
}
