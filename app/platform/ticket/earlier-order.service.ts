import { inject, Service } from '@angular/core';
import { filter } from 'rxjs';
import { CurrentPlayerService } from '../base/current-player.service';
import { PlatformStorage } from '../base/platform-storage';
import { KeptMovementsService } from '../money/kept-movements.service';

/** Order without a known result, as stored by versions of the client that had no journal. */
interface EarlierOrder {
  orderId?: string;
  changedTicket?: string;
  bet?: string;
}

/**
 * When the client is updated while an order is on its way, this service passes the order to the journal.
 */
@Service()
export class EarlierOrderService {
  private readonly storage = inject(PlatformStorage);
  private readonly keptMovementsService = inject(KeptMovementsService);
  private readonly player = inject(CurrentPlayerService).uuid;

  handOverTo(kind: string): void {
    this.player.changes.pipe(filter(Boolean)).subscribe((player) => {
      const key = `pending-order.${player}` as const;
      const order = this.storage.read(key) as EarlierOrder | null;
      const id = order?.orderId ?? order?.changedTicket;
      if (!order || !id) return;
      const { bet = '', changedTicket } = order;
      const note = { bet, changedTicket };
      this.keptMovementsService.write(this.keptMovementsService.placeOf(kind, id), { id, note });
      this.storage.write(key, null);
    });
  }
}
