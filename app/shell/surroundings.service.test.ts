import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { Subject } from 'rxjs';
import { BlinkingService } from '../platform/account/blinking.service';
import { UserInfoService } from '../platform/account/user-info.service';
import { ScriptLoaderService } from '../platform/base/outside/script-loader.service';
import { providePlatform } from '../platform/testing';
import { SurroundingsService } from './surroundings.service';

it('reports each player whose registration is finished, once', async () => {
  const statuses = new Subject<string>();
  const loadSportradarRegistrationFinish = vi.fn();
  let player = { uuid: 'mila', registrationStatus: 4 as number | null };
  TestBed.configureTestingModule({
    providers: [
      providePlatform(),
      provideRouter([]),
      {
        provide: BlinkingService,
        useValue: { getBlinkingRegistrationStatusSubject: () => statuses },
      },
      {
        provide: UserInfoService,
        useValue: { getIUserInfo: async () => player, getUserInfoSubs: () => new Subject() },
      },
      {
        provide: ScriptLoaderService,
        useValue: {
          initScripts: () => undefined,
          loadFastTrackAuthScript: () => undefined,
          loadSportradarRegistrationFinish,
        },
      },
    ],
  });
  await TestBed.inject(SurroundingsService).reload();

  for (const [uuid, registrationStatus] of [
    ['mila', 4],
    ['mila', null],
    ['mila', null],
    ['bojan', null],
  ] as const) {
    player = { uuid, registrationStatus };
    statuses.next('ICUSER_REG_STATUS_CHANGE');
    await new Promise((resolve) => setTimeout(resolve));
  }

  expect(loadSportradarRegistrationFinish.mock.calls).toEqual([['mila'], ['bojan']]);
});
