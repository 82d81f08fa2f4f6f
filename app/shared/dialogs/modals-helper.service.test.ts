import { TestBed } from '@angular/core/testing';
import { DialogOptions, DialogService } from './dialog.service';
import { BankPayinPageToken, ModalsHelperService } from './modals-helper.service';

class Page {}

function setUp(open: (options: DialogOptions) => Promise<unknown> = async () => ({})) {
  const top = { dismiss: vi.fn() };
  const openDialog = vi.fn(open);
  TestBed.configureTestingModule({
    providers: [
      { provide: DialogService, useValue: { openDialog, getTopDialog: async () => top } },
      { provide: BankPayinPageToken, useValue: async () => Page },
    ],
  });
  return { service: TestBed.inject(ModalsHelperService), openDialog, top };
}

describe('ModalsHelperService', () => {
  afterEach(() => vi.useRealTimers());

  it('sets the loading flag only while a dialog is opening', async () => {
    const seen: boolean[] = [];
    const { service } = setUp(async () => seen.push(service.getLoadingModal()));

    await service.openCustomModal({ component: Page, setLoadingModal: true });

    expect([...seen, service.getLoadingModal()]).toEqual([true, false]);
  });

  it('clears the loading flag when the dialog fails, and tells the caller', async () => {
    const { service } = setUp(() => Promise.reject(new Error('chunk missing')));

    const opening = service.openCustomModal({ component: Page, setLoadingModal: true });

    await expect(opening).rejects.toThrow('chunk missing');
    expect(service.getLoadingModal()).toBe(false);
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

  it.each([
    { given: '', classes: 'custom-modal custom-modal_full-height' },
    { given: 'gift-popup', classes: 'custom-modal gift-popup' },
  ])('frames an outside page with "$given" as "$classes"', async ({ given, classes }) => {
    const { service, openDialog } = setUp();

    await service.openExternalLinkInModal('https://example.com', given);

    expect(openDialog.mock.calls[0][0].cssClass).toBe(classes);
  });
});
