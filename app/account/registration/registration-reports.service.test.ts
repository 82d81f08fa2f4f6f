/*
 * Checks that the service passes on a player's uuid once his registration status has become null,
 * and doesn't repeat it for the same player. A subject stands in for the provider's statuses, and
 * the faked user info returns whatever player the test has set last.
 */
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { BlinkingService } from '../../platform/account/blinking.service';
import { UserInfoService } from '../../platform/account/user-info.service';
import { ScriptLoaderService } from '../../platform/base/outside/script-loader.service';
import { providePlatform } from '../../platform/platform.fixture';
import { RegistrationReportsService } from './registration-reports.service';

it('reports each player who has finished with the outside provider, once', async () => {
  const statuses = new Subject<string>();
  const loadSportradarRegistrationFinish = vi.fn();
  let player = { uuid: 'mila', registrationStatus: 4 as number | null };
  TestBed.configureTestingModule({
    providers: [
      providePlatform(),
      {
        provide: BlinkingService,
        useValue: { getBlinkingRegistrationStatusSubject: () => statuses },
      },
      { provide: UserInfoService, useValue: { getIUserInfo: async () => player } },
      { provide: ScriptLoaderService, useValue: { loadSportradarRegistrationFinish } },
    ],
  });
  TestBed.inject(RegistrationReportsService).followProvider();

  // Status 4 is unfinished and reports nothing, the first null reports mila, the second is held
  // back as a repetition, and bojan shows that another player still gets through.
  for (const [uuid, registrationStatus] of [
    ['mila', 4],
    ['mila', null],
    ['mila', null],
    ['bojan', null],
  ] as const) {
    player = { uuid, registrationStatus };
    statuses.next('ICUSER_REG_STATUS_CHANGE');
    // The player's record arrives in a promise. Without this pause the next status would make
    // switchMap drop the lookup that is still under way.
    await new Promise((resolve) => setTimeout(resolve));
  }

  expect(loadSportradarRegistrationFinish.mock.calls).toEqual([['mila'], ['bojan']]);
});
