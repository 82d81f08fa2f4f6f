import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { BalanceService } from '../../../platform/account/balance.service';
import type { UserInfo } from '../../../platform/account/player-records';
import { UserInfoService } from '../../../platform/account/user-info.service';
import { GlobalConfig } from '../../../platform/base/configuration/global-config';
import { providePlatform } from '../../../platform/platform.fixture';
import { ProfileStatusComponent } from './profile-status.component';

async function showStatus(player: Partial<UserInfo>) {
  TestBed.configureTestingModule({
    providers: [
      providePlatform(),
      {
        provide: UserInfoService,
        useValue: { getUserInfoSubs: () => of(player), getIUserInfo: async () => player },
      },
    ],
  });
  const fixture = TestBed.createComponent(ProfileStatusComponent);
  await fixture.whenStable();
  return { screen: fixture.nativeElement as HTMLElement, fixture };
}

describe('ProfileStatusComponent', () => {
  beforeEach(() => (GlobalConfig.icParams = { showFreeBet: 'true' }));
  afterEach(() => (GlobalConfig.icParams = {}));

  it.each([
    { nickname: 'mica', firstname: 'Milica', lastname: 'Đorđević', shown: 'mica' },
    { nickname: '', firstname: 'Milica', lastname: 'Đorđević', shown: 'Milica Đorđević' },
    { nickname: null, firstname: '', lastname: '', username: 'mica94', shown: 'mica94' },
  ])('calls the player $shown', async ({ shown, ...player }) => {
    const { screen } = await showStatus(player);

    expect(screen.querySelector('h2')!.textContent.trim()).toBe(shown);
  });

  it('counts a bonus as usable once it is released', async () => {
    const { screen, fixture } = await showStatus({});
    const usableOf = async (totalBlockedAmount: number) => {
      TestBed.inject(BalanceService).updateFreebetBalance({
        balance: 2300,
        freebetTotalBonusInfo: { totalBlockedAmount, freebetBonusInfoList: [] },
      });
      await fixture.whenStable();
      return screen.querySelector('dl > :last-child dd')!.textContent;
    };

    expect(await usableOf(1500)).toBe('800.00');
    expect(await usableOf(1000)).toBe('1,300.00');
  });
});
