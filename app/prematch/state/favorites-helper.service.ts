import { Service } from '@angular/core';
import { PageCover } from './page-cover';

/** Whether the player's favourite matches lie over a prematch page. */
@Service()
export class FavoritesHelperService {
  private readonly cover = new PageCover();

  getPrematchFavoritesToggled(): boolean {
    return this.cover.isOpen();
  }

  updatePrematchFavoritesToggled(toggled: boolean): void {
    this.cover.toggle(toggled);
  }
}
