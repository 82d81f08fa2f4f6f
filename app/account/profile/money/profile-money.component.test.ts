import { TestBed } from '@angular/core/testing';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { NavController } from '@ionic/angular/nav-controller';
import type { BalanceState } from '../../../platform/account/balance-records';
import { BalanceReadsService } from '../../../platform/account/balance-reads.service';
import { BalanceService } from '../../../platform/account/balance.service';
import { providePlatform } from '../../../platform/platform.fixture';
import { ProfileMoneyComponent } from './profile-money.component';

it('keeps the reserved amount when a balance comes without one', async () => {
  TestBed.configureTestingModule({
    providers: [
      providePlatform(),
      { provide: IonModalToken, useValue: {} },
      { provide: NavController, useValue: {} },
      { provide: BalanceReadsService, useValue: { renew: vi.fn() } },
    ],
  });
  const fixture = TestBed.createComponent(ProfileMoneyComponent);
  const amountsAfter = async (state?: BalanceState) => {
    if (state) TestBed.inject(BalanceService).updateInternetBalance(state);
    await fixture.whenStable();
    const amounts = (fixture.nativeElement as HTMLElement).querySelectorAll('dd');
    return [...amounts].map((amount) => amount.textContent);
  };

  expect(await amountsAfter()).toEqual(['', '0.00']);
  expect(await amountsAfter({ balance: '1500.5', reserved: 200 })).toEqual(['1,500.50', '200.00']);
  expect(await amountsAfter({ balance: 900 })).toEqual(['900.00', '200.00']);
});
