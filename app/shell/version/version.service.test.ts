import { TestBed } from '@angular/core/testing';
import { TranslateService } from '@ngx-translate/core';
import { firstValueFrom, of, Subject } from 'rxjs';
import { AppVersion } from '../../platform/base/configuration/app-version';
import { GlobalConfig } from '../../platform/base/configuration/global-config';
import { ParametersService } from '../../platform/base/configuration/parameters.service';
import { NativeBridge } from '../../platform/native/native-bridge';
import { installPhoneShell } from '../../platform/native/phone-shell.fixture';
import { DialogService } from '../../shared/dialogs/dialog.service';
import { InAppBrowserService } from '../../shared/links/in-app-browser.service';
import { compareVersion } from '../../shared/platform-checks/compare-version';
import { UtilsService } from '../../shared/platform-checks/utils.service';
import { VersionService } from './version.service';

const packageUrl = 'https://operator.example/files/app-21.apk?day=3';

/** Starts the check in the Android app. Its answers end the open question. */
async function start({ newest = AppVersion, minimum = '', address = packageUrl, answers = {} }) {
  const shell = installPhoneShell({ platform: 'android', answers });
  const questions: { buttons: string[]; answer(role: string): void }[] = [];
  const openLoading = vi.fn(async () => ({ dismiss: loadingEnds }));
  const loadingEnds = vi.fn();
  const parameters = new Subject<string>();
  const openExternalLinkInDefault = vi.fn();
  GlobalConfig.parameterValueMap = { OVIX2_ANDROID_VERSION: { value: newest } };
  GlobalConfig.properties = { minVersion: minimum };
  GlobalConfig.icParams = { newVersionUrlAndroid: address };
  TestBed.configureTestingModule({
    providers: [
      { provide: TranslateService, useValue: { instant: (key: string) => key } },
      { provide: ParametersService, useValue: { parametersUpdateSubject: parameters } },
      { provide: UtilsService, useValue: { translationsReadyObs: () => of(true), compareVersion } },
      { provide: InAppBrowserService, useValue: { openExternalLinkInDefault } },
      {
        provide: DialogService,
        useValue: {
          openLoading,
          openAlert: async ({ buttons }: { buttons: { text: string }[] }) => {
            const end = new Subject<{ role: string }>();
            const closed = firstValueFrom(end);
            const answer = (role: string) => end.next({ role });
            questions.push({ buttons: buttons.map(({ text }) => text), answer });
            return { onDidDismiss: () => closed, dismiss: async () => answer('replaced') };
          },
        },
      },
    ],
  });
  TestBed.inject(VersionService).initVersionUpdate();
  const settle = () => vi.advanceTimersByTimeAsync(0);
  await settle();
  const publish = async (value: string) => {
    parameters.next(JSON.stringify({ key: 1944, value }));
    await settle();
  };
  const answer = async (role: string) => {
    questions.at(-1)?.answer(role);
    await settle();
  };
  return { shell, questions, loadingEnds, publish, answer, openExternalLinkInDefault };
}

describe('the question for an update of the Android app', () => {
  beforeEach(() => vi.useFakeTimers());
  it.each([
    { newest: AppVersion, minimum: '', buttons: undefined },
    { newest: '99.1', minimum: '', buttons: ['home.app_download', 'global.cancel'] },
    { newest: AppVersion, minimum: '99', buttons: ['home.app_download'] },
    { newest: '99', minimum: '', address: 'http://elsewhere.example/app.apk', buttons: undefined },
  ])('newest $newest, lowest "$minimum": $buttons', async ({ buttons, ...versions }) => {
    const { questions } = await start(versions);

    expect(questions[0]?.buttons).toEqual(buttons);
  });

  it('comes back after an hour when it is declined, and once only', async () => {
    const { questions, publish, answer } = await start({ newest: '99' });
    await publish('99.1');
    expect(questions).toHaveLength(1);

    await answer('cancel');
    await vi.advanceTimersByTimeAsync(3_599_000);
    expect(questions).toHaveLength(1);
    await vi.advanceTimersByTimeAsync(2_000);
    expect(questions).toHaveLength(2);
  });

  it('installs the downloaded package, and asks on while the app is too old', async () => {
    const answers = { 'Filesystem.downloadFile': { path: '/data/app-21.apk' } };
    const { shell, questions, loadingEnds, answer } = await start({ minimum: '99', answers });
    await answer('update');

    expect(shell.calls).toMatchObject([
      ['Filesystem.downloadFile', { path: 'app-21.apk', url: packageUrl }],
      ['FileOpener.open', { filePath: '/data/app-21.apk' }],
    ]);
    expect(loadingEnds).toHaveBeenCalledOnce();
    expect(questions).toHaveLength(2);
  });

  it('leaves a package that cannot be downloaded to the browser', async () => {
    vi.spyOn(console, 'error').mockReturnValue();
    const { loadingEnds, answer, openExternalLinkInDefault } = await start({ newest: '99' });
    vi.spyOn(TestBed.inject(NativeBridge), 'downloadFile').mockRejectedValue(new Error('No room'));
    await answer('update');

    expect(openExternalLinkInDefault).toHaveBeenCalledExactlyOnceWith(packageUrl);
    expect(loadingEnds).toHaveBeenCalledOnce();
  });
});
