import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { GlobalConfig } from '../platform/base/configuration/global-config';
import { DataLayerDimensionsService } from '../platform/base/outside/data-layer-dimensions.service';
import { installPhoneShell } from '../platform/native/phone-shell.fixture';
import { providePlatform } from '../platform/platform.fixture';
import { AppMetricaService } from '../shared/analytics/app-metrica.service';
import { SurroundingsService } from './surroundings.service';

/** Starts the client in an app on a phone. */
async function start(platform: 'ios' | 'android', answers: Record<string, unknown> = {}) {
  GlobalConfig.icParams['enableAppMetrica'] = 'true';
  GlobalConfig.properties['appMetrica.sdk.apiKey'] = 'key';
  const shell = installPhoneShell({ platform, answers });
  TestBed.configureTestingModule({
    providers: [providePlatform(), provideRouter([])],
  });
  const surroundings = TestBed.inject(SurroundingsService);
  const callsOf = (plugin: string) =>
    shell.calls.filter(([call]) => call.startsWith(plugin)).map(([call]) => call.split('.')[1]);
  await surroundings.reload();
  await vi.waitFor(() => expect(callsOf('AppMetrica')).toEqual(['setKey', 'activate']));
  return { surroundings, shell, callsOf };
}

afterEach(() => vi.restoreAllMocks());

it('starts the plugins of the phone once, and goes on when one fails', async () => {
  const log = vi.spyOn(console, 'error').mockReturnValue();
  const failure = new Error('no status bar');
  const { surroundings, shell, callsOf } = await start('android', {
    'StatusBar.setBackgroundColor': {
      then: (_: unknown, reject: (reason: Error) => void) => reject(failure),
    },
  });
  await surroundings.reload();
  await surroundings.reload();
  TestBed.inject(DataLayerDimensionsService).dispatch({ event: 'payin', amount: 5 });

  expect(log).toHaveBeenCalledWith('Plugin not started', failure);
  expect(shell.calls[0]).toEqual(['StatusBar.setBackgroundColor', { color: '#1b2c4c' }]);
  expect(shell.calls[1]).toEqual(['StatusBar.setStyle', { style: 'DARK' }]);
  expect(shell.calls).toContainEqual([
    'FirebaseAnalytics.logEvent',
    { name: 'payin', params: { event: 'payin', amount: 5 } },
  ]);
  expect(callsOf('FirebaseAnalytics')).toHaveLength(2);
});

it('leaves the colour of the status bar alone on an iPhone', async () => {
  const { callsOf } = await start('ios');
  expect(callsOf('StatusBar')).toEqual(['setStyle']);
});

it('reports the first deposit only', async () => {
  const { callsOf, shell } = await start('android');
  const statistics = TestBed.inject(AppMetricaService);
  statistics.triggerFirstTimeDeposit(10, '', 'card');
  statistics.triggerFirstTimeDeposit(0, 'V-1', 'voucher', 'V-1');
  statistics.triggerFirstTimeDeposit(20, 'T-2', 'card');

  expect(callsOf('AppMetrica')).toEqual(['setKey', 'activate', 'reportEvent']);
  expect(shell.calls.at(-1)?.[1]).toEqual({
    eventName: 'firstTimeDeposit',
    amount: 0,
    transactionId: 'V-1',
    type: 'voucher',
    voucherId: 'V-1',
  });
});
