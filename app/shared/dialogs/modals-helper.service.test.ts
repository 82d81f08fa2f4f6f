import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { firstValueFrom } from 'rxjs';
import { UserAccountPauseService } from '../../platform/account/user-account-pause.service';
import { UserInfoService } from '../../platform/account/user-info.service';
import { GlobalConfig } from '../../platform/base/configuration/global-config';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { DialogOptions, DialogService } from './dialog.service';
import { BankPayinPageToken, ModalsHelperService } from './modals-helper.service';

class Page {}

const { parameterValueMap } = GlobalConfig;

function setUp(
  open: (options: DialogOptions) => Promise<unknown> = async () => ({}),
  { isPhone = false, isPaused = false } = {},
) {
  const top = { dismiss: vi.fn() };
  const openDialog = vi.fn(open);
  const navigateForward = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      { provide: DialogService, useValue: { openDialog, getTopDialog: async () => top } },
      { provide: BankPayinPageToken, useValue: async () => Page },
      { provide: ViewTypeService, useValue: { isViewTypeMobile: () => isPhone } },
      { provide: NavController, useValue: { navigateForward } },
      { provide: UserInfoService, useValue: { getIUserInfo: async () => ({}) } },
      {
        provide: UserAccountPauseService,
        useValue: { isAccountPaused: async () => ({ isPaused }) },
      },
    ],
  });
  return { service: TestBed.inject(ModalsHelperService), openDialog, navigateForward, top };
}

describe('ModalsHelperService', () => {
  afterEach(() => {
    vi.useRealTimers();
    GlobalConfig.parameterValueMap = parameterValueMap;
  });

  it('sets the loading flag only while a dialog is opening', async () => {
    const seen: string[] = [];
    const { service } = setUp(async () => seen.push('opening'));
    service.getLoadingModalAsObs().subscribe((isLoading) => seen.push(`loading: ${isLoading}`));

    await service.openCustomModal({ component: Page, setLoadingModal: true });

    expect(seen).toEqual(['loading: false', 'loading: true', 'opening', 'loading: false']);
  });

  it('clears the loading flag when the dialog fails, and tells the caller', async () => {
    const { service } = setUp(() => Promise.reject(new Error('chunk missing')));

    const opening = service.openCustomModal({ component: Page, setLoadingModal: true });

    await expect(opening).rejects.toThrow('chunk missing');
    expect(await firstValueFrom(service.getLoadingModalAsObs())).toBe(false);
  });

  it('opens one pay-in dialog for several taps, in place of the dialog on top', async () => {
    vi.useFakeTimers();
    const { service, openDialog, top } = setUp();

    service.openBankPayinModal();
    await vi.advanceTimersByTimeAsync(60);
    service.openBankPayinModal();
    await vi.advanceTimersByTimeAsync(99);
    expect(openDialog).not.toHaveBeenCalled();

    await vi.advanceTimersByTimeAsync(1);
    expect(top.dismiss).toHaveBeenCalledOnce();
    expect(openDialog).toHaveBeenCalledOnce();
  });

  it('opens no second pay-in dialog while the first one is loading', async () => {
    vi.useFakeTimers();
    const { service, openDialog } = setUp(() => new Promise(() => undefined));

    service.openBankPayinModal();
    await vi.advanceTimersByTimeAsync(150);
    service.openBankPayinModal();
    await vi.advanceTimersByTimeAsync(150);

    expect(openDialog).toHaveBeenCalledOnce();
  });

  it.each([
    { name: 'on the desktop', world: {}, opens: 'dialog' },
    {
      name: 'on a phone with the method of the dialog',
      world: { isPhone: true },
      hasMethod: true,
      opens: 'dialog',
    },
    { name: 'on a phone without it', world: { isPhone: true }, opens: 'page' },
    { name: 'during a pause', world: { isPaused: true }, opens: 'nothing' },
  ])('a fast payment $name opens the $opens', async ({ world, hasMethod, opens }) => {
    vi.useFakeTimers();
    GlobalConfig.parameterValueMap = { OVIX_ENABLE_ALLSECURE: { value: hasMethod ?? false } };
    const { service, openDialog, navigateForward } = setUp(undefined, world);

    service.openBankPayinModal();
    await vi.advanceTimersByTimeAsync(100);

    expect(openDialog).toHaveBeenCalledTimes(opens === 'dialog' ? 1 : 0);
    expect(navigateForward).toHaveBeenCalledTimes(opens === 'page' ? 1 : 0);
  });

  it.each([
    { given: '', classes: 'custom-modal custom-modal_full-height' },
    { given: 'gift-popup', classes: 'custom-modal gift-popup' },
  ])('frames an outside page with "$given" as "$classes"', async ({ given, classes }) => {
    const { service, openDialog } = setUp();

    await service.openExternalLinkInModal('https://example.com', given);

    expect(openDialog.mock.calls[0][0].cssClass).toBe(classes);
  });
});
