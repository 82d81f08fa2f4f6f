import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Observable, of, throwError } from 'rxjs';
import { UserService } from '../../../platform/account/user.service';
import { GlobalConfig } from '../../../platform/base/configuration/global-config';
import type { OvixResponse } from '../../../platform/base/requests/ovix-response';
import { AuthStateService } from '../../../platform/base/session/auth-state.service';
import { DialogService } from '../../../shared/dialogs/dialog.service';
import { BankAccountAdministrationComponent } from './bank-account-administration.component';

const whole = '160000000012345654';

/** Ends the work on each large photo, in the order in which they were chosen. */
let finish: ((outcome?: string) => void)[];

/** The browser of the tests has no workers. This one gives the photo back as it is, or says what is wrong. */
class FakeWorker {
  onmessage?: (message: { data: Blob | string }) => void;

  postMessage({ picture }: { picture: Blob }): void {
    finish.push((fault) => this.onmessage?.({ data: fault ?? picture.slice(0, 9) }));
  }
  terminate(): void {
    this.onmessage = undefined;
  }
}

async function showForm(answer: Observable<OvixResponse> = of()) {
  finish = [];
  vi.stubGlobal('Worker', FakeWorker);
  vi.stubGlobal('createImageBitmap', async () => ({ close: () => undefined }));
  GlobalConfig.parameterValueMap['CHECKING_ACCOUNT_FORMAT'] = { value: 'ENABLE' };
  GlobalConfig.parameterValueMap['VALID_BANK_ID_CODES'] = { value: '160#265' };
  const openAlert = vi.fn(async (_alert: { message: string }) => undefined);
  const upload = vi.fn((..._document: unknown[]) => answer);
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: AuthStateService, useValue: { isAuthenticated: () => true } },
      { provide: DialogService, useValue: { openAlert } },
      { provide: UserService, useValue: { uploadVerificationDocument: upload } },
    ],
  });
  const fixture = TestBed.createComponent(BankAccountAdministrationComponent);
  const accepted = vi.fn();
  fixture.componentInstance.onAcceptedDocument.subscribe(accepted);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const number = element.querySelector<HTMLInputElement>('#new-bank-account')!;
  const type = async (text: string) => {
    number.value = text;
    for (const event of ['input', 'change']) {
      number.dispatchEvent(new Event(event, { bubbles: true }));
    }
    number.dispatchEvent(new Event('blur'));
    await fixture.whenStable();
  };
  const choose = (content: string, size = content.length) => {
    const input = element.querySelector<HTMLInputElement>('input[type=file]')!;
    const file = new File([content.padEnd(size)], `${content}.jpg`, { type: 'image/jpeg' });
    Object.defineProperty(input, 'files', { value: [file], configurable: true });
    input.dispatchEvent(new Event('change'));
  };
  const picture = () => element.querySelector('img')?.src.split(',')[1];
  const send = async () => {
    element.querySelector<HTMLButtonElement>('button:not([type])')!.click();
    await fixture.whenStable();
  };
  const said = () => openAlert.mock.calls.map(([{ message }]) => message);
  return { element, number, type, choose, picture, send, said, upload, accepted };
}

describe('BankAccountAdministrationComponent', () => {
  it.each([
    { typed: '160-123456-54', shown: whole, fault: '' },
    { typed: '160-123465-54', shown: '16012346554', fault: 'global.error_bank_account_number' },
    { typed: 'GB29NWBK6016', shown: 'GB29NWBK6016', fault: 'withdrawal.account_digits_only' },
    { typed: '-', shown: '', fault: 'profile.limits.enter-value' },
  ])('makes $shown of "$typed"', async ({ typed, shown, fault }) => {
    const { element, number, type } = await showForm();

    await type(typed);

    expect(number.value).toBe(shown);
    expect(element.querySelector('.field-error')!.textContent.trim()).toContain(fault);
    expect(number.ariaInvalid).toBe(String(fault !== ''));
  });

  it.each([
    {
      name: 'accepted',
      answer: of({ ovixResponseStatus: 'OK', message: '' } as const),
      says: 'withdrawal.bank_account_sent_for_verification',
      left: '',
      closes: 1,
    },
    {
      name: 'refused',
      answer: of({ ovixResponseStatus: 'ERROR', message: 'Too dark' } as const),
      says: 'Too dark',
      left: '',
      closes: 0,
    },
    {
      name: 'not answered',
      answer: throwError(() => new Error('offline')),
      says: 'withdrawal.bank_account_sent_for_verification_error',
      left: whole,
      closes: 0,
    },
  ])('tells the player: $name', async ({ answer, says, left, closes }) => {
    const { number, type, choose, picture, send, said, upload, accepted } = await showForm(answer);
    await type(whole);
    choose('card');
    await vi.waitFor(() => expect(picture()).toBeDefined());

    await send();

    expect(upload).toHaveBeenCalledWith(
      expect.any(String),
      'CC',
      undefined,
      expect.any(Number),
      whole,
    );
    expect(said()).toEqual([says]);
    expect(number.value).toBe(left);
    expect(picture() !== undefined).toBe(left !== '');
    expect(accepted).toHaveBeenCalledTimes(closes);
  });

  it('says what is missing, and sends nothing', async () => {
    const { type, choose, picture, send, said, upload } = await showForm();

    await send();
    await type(whole);
    await send();
    choose('card');
    await vi.waitFor(() => expect(picture()).toBeDefined());
    await type('160000000012345600');
    await send();

    expect(said()).toEqual([
      'withdrawal_request.error_bank_account_not_be_empty',
      'profile.document-verification.msg_invalid_document',
    ]);
    expect(upload).not.toHaveBeenCalled();
  });

  it('keeps the photo that was chosen last, whichever is ready first', async () => {
    const { choose, picture, said } = await showForm();
    choose('unwanted', 2_000_000);
    choose('wanted', 2_000_000);

    finish[1]();
    await vi.waitFor(() => expect(picture()).toBe(btoa('wanted   ')));
    finish[0]('It cannot be read');
    choose('third', 2_000_000);
    finish[2]('It cannot be read');

    await vi.waitFor(() => expect(said()).toEqual(['identity-verification.unreadable']));
    expect(picture()).toBe(btoa('wanted   '));
  });
});
