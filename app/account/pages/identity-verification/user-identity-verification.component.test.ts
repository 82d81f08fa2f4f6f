/*
 * Runs the identity form together with the real picture widget, while the services for the player,
 * the upload and the outside provider are stubs. Tests put a data address straight into the
 * widget's signal, which skips the preparation of pictures, and then press the form's buttons.
 * They check what is uploaded, what the player is told and whether the picture stays. The last
 * group checks when the outside provider is offered.
 */
import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { provideTranslateService } from '@ngx-translate/core';
import { NEVER, of, throwError, type Observable } from 'rxjs';
import { BlinkingService } from '../../../platform/account/blinking.service';
import { SentDocumentsService } from '../../../platform/account/sent-documents.service';
import { UserInfoService } from '../../../platform/account/user-info.service';
import { UserService } from '../../../platform/account/user.service';
import { GlobalConfig } from '../../../platform/base/configuration/global-config';
import type { OvixResponse } from '../../../platform/base/requests/ovix-response';
import { AuthStateService } from '../../../platform/base/session/auth-state.service';
import { DialogService } from '../../../shared/dialogs/dialog.service';
import { FinishRegistrationService } from '../../../shared/player/finish-registration.service';
import { UploadImgVerificationComponent } from './upload-img-verification.component';
import { UserIdentityVerificationComponent } from './user-identity-verification.component';

/**
 * What the stubs answer. By default the upload is never answered, the document status is 0 and the
 * outside provider has no data.
 */
interface Situation {
  answer?: Observable<OvixResponse>;
  documentStatus?: number | null;
  blinking?: { status: string; url?: string };
}

async function showForm({ answer = NEVER, documentStatus = 0, blinking }: Situation = {}) {
  const openAlert = vi.fn(async (_alert: { message: string }) => undefined);
  // Returns the same answer for each upload and records the arguments.
  const upload = vi.fn((..._document: unknown[]) => answer);
  const reply = { ovixResponseStatus: 'OK', message: '', data: blinking };
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: AuthStateService, useValue: { isAuthenticated: () => true } },
      { provide: BlinkingService, useValue: { initVerificationBlinking: () => of(reply) } },
      { provide: DialogService, useValue: { openAlert } },
      { provide: FinishRegistrationService, useValue: {} },
      { provide: SentDocumentsService, useValue: { follow: () => NEVER, readAgain: () => null } },
      { provide: UserInfoService, useValue: { getUserInfoSubs: () => of({ documentStatus }) } },
      { provide: UserService, useValue: { uploadVerificationDocument: upload } },
    ],
  });
  const fixture = TestBed.createComponent(UserIdentityVerificationComponent);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  // The form's own reference to the widget is protected, so the test finds the instance through
  // the page.
  const capture = fixture.debugElement.query(By.directive(UploadImgVerificationComponent))
    .componentInstance as UploadImgVerificationComponent;
  // Waits before the click, so that a signal set just now has reached the page, and again
  // afterwards for what the click changed. The names are translation keys, as no translations are
  // loaded.
  const press = async (name: string) => {
    await fixture.whenStable();
    [...element.querySelectorAll('button')].find((one) => one.textContent.includes(name))!.click();
    await fixture.whenStable();
  };
  const said = () => openAlert.mock.calls.map(([{ message }]) => message);
  return { element, capture, press, said, upload };
}

describe('UserIdentityVerificationComponent', () => {
  // Only an accepted picture is cleared. After a refusal or a failure it stays, so the player can
  // send it again. Without an answer the request fails, and a general text takes the place of the
  // server's message.
  it.each([
    { name: 'accepted', answer: { ovixResponseStatus: 'OK', message: 'Thanks' }, stays: false },
    { name: 'refused', answer: { ovixResponseStatus: 'ERROR', message: 'Blurred' }, stays: true },
    { name: 'not answered', answer: undefined, stays: true },
  ] as const)('tells the player: $name', async ({ answer, stays }) => {
    const { capture, press, said } = await showForm({
      answer: answer ? of(answer) : throwError(() => new Error('offline')),
    });
    capture.imgUrl1.set('data:image/jpeg;base64,/9j/');

    await press('global.confirm');

    expect(said()).toEqual([answer?.message ?? 'profile.payment_error_init']);
    expect(capture.imgUrl1() !== undefined).toBe(stays);
  });

  // Four base64 letters carry three bytes. 1,398,100 letters are 1,048,575 bytes, one below the
  // limit of 1,048,576, while 1,398,104 letters are 1,048,578 bytes and too many.
  it.each([
    { length: 1_398_100, sent: 1 },
    { length: 1_398_104, sent: 0 },
  ])('sends $sent pictures of $length letters', async ({ length, sent }) => {
    const { capture, press, said, upload } = await showForm();
    capture.imgUrl1.set(`data:image/png;base64,${'i'.repeat(length)}`);

    await press('global.confirm');

    expect(upload).toHaveBeenCalledTimes(sent);
    // A picture that was sent causes no alert here, because its answer never comes.
    expect(said()).toEqual(sent ? [] : ['profile.document-verification.msg_invalid_size']);
  });

  it('sends a picture only once while its answer is awaited', async () => {
    const { element, capture, press, upload } = await showForm();
    const send = () => element.querySelector<HTMLElement>('.btn--main')!.click();
    capture.imgUrl1.set('data:image/jpeg;base64,/9j/');
    await press('global.confirm');
    // The first upload is still open, so the same picture is held back.
    send();
    expect(upload).toHaveBeenCalledOnce();
    // Another data address is not among the open uploads and goes out at once, without waiting for
    // the first answer.
    capture.imgUrl1.set('data:image/png;base64,iVBO');
    send();
    expect(upload).toHaveBeenCalledTimes(2);
  });

  it('sends the chosen kind, and forgets the picture of another kind', async () => {
    const { element, capture, press, upload } = await showForm();
    capture.imgUrl1.set('data:image/jpeg;base64,/9j/');
    // The second radio button has index 1, which is the passport with the type "P".
    element.querySelectorAll('input')[1].click();
    expect(capture.imgUrl1()).toBeUndefined();

    capture.imgUrl1.set('data:image/png;base64,iVBO');
    await press('global.confirm');

    // Only the letters after the comma are sent. The last argument is the current time, so any
    // number will do.
    expect(upload).toHaveBeenCalledWith('iVBO', 'P', 'png', expect.any(Number));
  });

  const url = 'https://identity.example/?id=5';
  // The first row meets each condition. Each of the others changes one thing, which is enough to
  // withdraw the offer. A row without a document status falls back to 0.
  it.each([
    { name: 'not begun', status: 'NONE', url, offered: true },
    { name: 'without an address', status: 'NONE', offered: false },
    { name: 'in progress', status: 'PENDING', url, offered: false },
    { name: 'done', status: 'COMPLETED', url, offered: false },
    { name: 'verified otherwise', status: 'NONE', url, documentStatus: 1, offered: false },
    { name: 'switched off', status: 'NONE', url, isOn: 'false', offered: false },
  ])(
    'offers the outside provider, $name: $offered',
    async ({ status, url, documentStatus, isOn = 'true', offered }) => {
      // Has to be set before the form is created, because the form reads the switch only then. The
      // map outlives the test, so each row writes its own value.
      GlobalConfig.parameterValueMap['BLINKING_VERIFICATION_ENABLE'] = { value: isOn };

      const { element } = await showForm({ documentStatus, blinking: { status, url } });

      expect(element.textContent.includes('fast_registration')).toBe(offered);
    },
  );
});
