import { Service } from '@angular/core';
import { PageCover } from './page-cover';

/** Whether the player's favourite matches lie over a prematch page. */
@Service()
export class FavoritesHelperService {
  private readonly cover = new PageCover();

  /** Also true while they wait behind the page of a match. */
  getPrematchFavoritesToggled(): boolean {
    return this.cover.isOpen();
  }

  areShown(): boolean {
    return this.cover.isShown();
  }

  updatePrematchFavoritesToggled(toggled: boolean): void {
    this.cover.toggle(toggled);
  }
}
