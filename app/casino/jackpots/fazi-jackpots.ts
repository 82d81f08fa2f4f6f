import { computed, inject, Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FaziJackpotService } from '../../platform/casino/fazi-jackpot.service';
import type { FaziJackpot } from '../../platform/casino/jackpot-records';
import { followJackpots } from './follow-jackpots';

/** The jackpots of this maker. Undefined until they are known, and while he has stopped them. */
export function faziJackpots(): Signal<FaziJackpot[] | undefined> {
  followJackpots();
  const faziJackpotService = inject(FaziJackpotService);
  const jackpots = toSignal(faziJackpotService.updateJackpotDataAsObs());
  return computed(() => (faziJackpotService.isFaziJackpotActive() ? jackpots() : undefined));
}
