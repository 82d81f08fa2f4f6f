import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { Observable } from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { retryBriefly } from '../base/requests/retry-pause';
import type { SchemaResource } from './page-tags';

/** What the operator tells search engines about himself. */
@Service()
export class SchemaResourceService {
  private readonly http = inject(HttpClient);
  private readonly address = `${inject(DomainService).getAddress()}/getResource.json`;

  /** Null when the operator knows no such resource. */
  getResource(resourceId: string): Observable<SchemaResource | null> {
    return this.http
      .get<SchemaResource | null>(this.address, { params: { resourceId } })
      .pipe(retryBriefly());
  }
}
