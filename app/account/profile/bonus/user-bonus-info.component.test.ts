import { TestBed } from '@angular/core/testing';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { provideTranslateService } from '@ngx-translate/core';
import type { FreeBetBonus } from '../../../platform/account/balance-records';
import { UserBonusInfoComponent } from './user-bonus-info.component';

const bonus: FreeBetBonus = {
  bonusAmount: 1000,
  requiredTurnover: 30_000,
  diff: 0,
  expiryDate: null,
  minNumOfMatches: null,
  minOddsPerTip: null,
  turnoversCasinoPercent: 50,
  turnoversFreebetAccount: false,
  turnoversOnlineAccount: false,
};
const endless = {
  turnover: 'pio_bonus_1 30,000.00.',
  amount: 'pio_bonus_1_slot 1,000.00, pio_bonus_2_slot.',
};

describe('UserBonusInfoComponent', () => {
  it.each<{ name: string; fields: Partial<FreeBetBonus>; turnover: string; amount: string }>([
    { name: 'neither account', fields: { minNumOfMatches: 3 }, ...endless },
    {
      name: 'both accounts',
      fields: { turnoversFreebetAccount: true, turnoversOnlineAccount: true, minOddsPerTip: 2 },
      ...endless,
    },
    {
      name: 'the bonus account, with an end',
      fields: {
        turnoversFreebetAccount: true,
        expiryDate: new Date(2035, 11, 31, 17, 59).getTime(),
      },
      turnover:
        'pio_bonus_1 30,000.00 pio_bonus_from_bonus_acc profile_info.until 31.12.2035. 17:59.',
      amount: 'pio_bonus_1_slot 1,000.00, pio_bonus_2_slot profile_info.until 31.12.2035. 17:59.',
    },
    {
      name: 'the internet account',
      fields: { turnoversOnlineAccount: true, minNumOfMatches: 3, minOddsPerTip: 1.5 },
      turnover: 'pio_bonus_1 30,000.00. pio_bonus_2 3 pio_bonus_3 1.50.',
      amount:
        'pio_bonus_1_slot 1,000.00, pio_bonus_2_slot pio_bonus_slot_high 60x pio_bonus_slot_high_2.',
    },
    {
      name: 'the internet account without the casino',
      fields: { turnoversOnlineAccount: true, turnoversCasinoPercent: 0 },
      ...endless,
    },
  ])('explains a bonus played from $name', async ({ fields, turnover, amount }) => {
    TestBed.configureTestingModule({
      providers: [provideTranslateService(), { provide: IonModalToken, useValue: {} }],
    });
    const fixture = TestBed.createComponent(UserBonusInfoComponent);
    fixture.componentRef.setInput('freebetBonusInfo', { ...bonus, ...fields });
    await fixture.whenStable();

    const sentences = (fixture.nativeElement as HTMLElement).querySelectorAll('tq-bonus-terms p');
    expect(
      [...sentences].map((sentence) => sentence.textContent.replaceAll('\u00a0', ' ')),
    ).toEqual([turnover, amount]);
  });
});
