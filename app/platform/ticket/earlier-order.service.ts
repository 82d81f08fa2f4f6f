import { inject, Service } from '@angular/core';
import { filter } from 'rxjs';
import { CurrentPlayerService } from '../base/current-player.service';
import { PlatformStorage } from '../base/platform-storage';
import { KeptMovementsService } from '../money/kept-movements.service';

/** What versions without a journal stored of an order whose result was not known. */
interface EarlierOrder {
  orderId?: string;
  changedTicket?: string;
  bet?: string;
}

/** Hands orders over to the journal that were on their way when the client was updated. */
@Service()
export class EarlierOrderService {
  private readonly storage = inject(PlatformStorage);
  private readonly keptMovementsService = inject(KeptMovementsService);
  private readonly player = inject(CurrentPlayerService).uuid;

  handOverTo(kind: string): void {
    this.player.changes.pipe(filter(Boolean)).subscribe((player) => {
      const key = `pending-order.${player}`;
      const order = this.storage.read(key) as EarlierOrder | null;
      const id = order?.orderId ?? order?.changedTicket;
      if (!order || !id) return;
      const { bet = '', changedTicket } = order;
      const note = { bet, changedTicket };
      this.keptMovementsService.write(this.keptMovementsService.placeOf(kind) + id, { id, note });
      this.storage.write(key, null);
    });
  }
}
