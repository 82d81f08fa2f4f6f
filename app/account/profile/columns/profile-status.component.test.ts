import { TestBed } from '@angular/core/testing';
import { of, Subject } from 'rxjs';
import type { FreeBetAccount } from '../../../platform/account/balance-records';
import { BalanceService } from '../../../platform/account/balance.service';
import type { UserInfo } from '../../../platform/account/player-records';
import { UserInfoService } from '../../../platform/account/user-info.service';
import { UserService } from '../../../platform/account/user.service';
import { providePlatform } from '../../../platform/testing';
import { UserProfileService } from '../../../shared/player/user-profile.service';
import { ProfileStatusComponent } from './profile-status.component';

const freeBet = (balance: number, totalBlockedAmount: number): FreeBetAccount => ({
  balance,
  freebetTotalBonusInfo: { totalBlockedAmount, freebetBonusInfoList: [] },
});

async function showStatus(player: Partial<UserInfo>, account = freeBet(0, 0)) {
  const answers = { account };
  const freebetMoved = new Subject<void>();
  TestBed.configureTestingModule({
    providers: [
      providePlatform(),
      {
        provide: UserInfoService,
        useValue: { getUSerInfoSubs: () => of(player), getIUserInfo: async () => player },
      },
      {
        provide: UserService,
        useValue: {
          getUserFreeBetAccountInfo: () => of(answers.account),
          getActiveWithdrawalRequest: () => of(null),
        },
      },
    ],
  });
  Object.assign(TestBed.inject(BalanceService), { freebetMoved });
  TestBed.inject(UserProfileService).initUser();
  const fixture = TestBed.createComponent(ProfileStatusComponent);
  await fixture.whenStable();
  return { screen: fixture.nativeElement as HTMLElement, fixture, answers, freebetMoved };
}

describe('ProfileStatusComponent', () => {
  it.each([
    { nickname: 'mica', firstname: 'Milica', lastname: 'Đorđević', shown: 'mica' },
    { nickname: '', firstname: 'Milica', lastname: 'Đorđević', shown: 'Milica Đorđević' },
    { nickname: null, firstname: '', lastname: '', username: 'mica94', shown: 'mica94' },
  ])('calls the player $shown', async ({ shown, ...player }) => {
    const { screen } = await showStatus(player);

    expect(screen.querySelector('h2')!.textContent.trim()).toBe(shown);
  });

  it('counts a bonus as usable once a movement has released it', async () => {
    const { screen, fixture, answers, freebetMoved } = await showStatus({}, freeBet(2300, 1500));
    const usable = () => screen.querySelector('dl > :last-child dd')!.textContent;
    expect(usable()).toBe('800.00');

    answers.account = freeBet(2300, 1000);
    freebetMoved.next();
    await fixture.whenStable();

    expect(usable()).toBe('1,300.00');
  });
});
