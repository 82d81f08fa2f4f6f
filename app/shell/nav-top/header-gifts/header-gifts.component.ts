import { Component, inject, input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe } from '@ngx-translate/core';
import { GiftService } from '../../../platform/account/gift.service';
import { AppNavigationRoutes } from '../../../shared/routes/app-navigation-routes';

/** Leads to the player's unread gifts. */
@Component({
  selector: 'tq-header-gifts',
  templateUrl: './header-gifts.component.html',
  styleUrls: ['../header-icon.css', './header-gifts.component.css'],
  imports: [TranslatePipe],
})
export class HeaderGiftsComponent {
  private readonly navController = inject(NavController);
  private readonly giftService = inject(GiftService);
  protected readonly giftState = this.giftService.giftsState;
  protected readonly isAwaited = this.giftService.isAwaited;

  readonly hasCaption = input(false);

  protected openGifts(): void {
    this.giftService.onCloseFAB();
    void this.navController.navigateForward(AppNavigationRoutes.PROFILE_GIFTS);
  }
}
