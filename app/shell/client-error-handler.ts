import { ErrorHandler, inject } from '@angular/core';
import { reportFault } from '../platform/base/requests/report-fault';
import { isLostBlock, MissingPart } from '../shared/client-parts';
import { ClientRenewalService } from './connection-notice/client-renewal.service';
import { MissingPartService } from './connection-notice/missing-part.service';

/**
 * Logs unexpected errors and reports them to the operator. When a tap led nowhere or a part of the page is missing, it
 * also tells the player.
 */
export class ClientErrorHandler extends ErrorHandler {
  private readonly missingPartService = inject(MissingPartService);
  private readonly clientRenewalService = inject(ClientRenewalService);

  override handleError(error: unknown): void {
    super.handleError(error);
    reportFault(error);
    if (error instanceof MissingPart) void this.missingPartService.tell(error.cause);
    else if (isLostBlock(error)) this.clientRenewalService.offerReload();
  }
}
