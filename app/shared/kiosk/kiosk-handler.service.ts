import { Service } from '@angular/core';

/** The client on a betting-shop terminal, inside the window of its host. */
@Service()
export class KioskHandlerService {
  private kioskMode = false;

  /** Does not change once the first page is open. */
  isKioskMode(): boolean {
    return this.kioskMode;
  }

  enableKioskMode(): void {
    this.kioskMode = true;
  }
}
