/*
 * Plays one whole request for a new password against a faked modal, alert and service, then looks
 * at what the player is left with: whether the dialog closed, what stands in the field and which
 * messages he saw. The cases differ only in how the service answers.
 */
import { TestBed } from '@angular/core/testing';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import type { AlertButton } from '@ionic/core';
import { ResetPasswordService } from '../../platform/account/reset-password.service';
import type { OvixResponse } from '../../platform/base/requests/ovix-response';
import { providePlatform } from '../../platform/platform.fixture';
import { DialogService } from '../../shared/dialogs/dialog.service';
import { ResetPasswordComponent } from './reset-password.component';

const address = 'milica@sorvanqwel.example';

/**
 * Takes a function, not a promise, so that a rejection arises only when the component makes its
 * call.
 */
async function request(answer: () => Promise<OvixResponse>) {
  const dismiss = vi.fn();
  const messages: string[] = [];
  /** The player reads the message and taps its button. */
  const openAlert = async ({ message, buttons }: { message: string; buttons: AlertButton[] }) => {
    messages.push(message);
    // Waiting for the alert to close stands for the tap on its button. The handler is missing when
    // the dialog is to stay open, hence the optional call.
    return { onDidDismiss: async () => void buttons[0].handler?.(undefined) };
  };
  TestBed.configureTestingModule({
    providers: [
      providePlatform(),
      {
        provide: IonModalToken,
        useValue: Object.assign(document.createElement('div'), { dismiss }),
      },
      { provide: DialogService, useValue: { openAlert } },
      { provide: ResetPasswordService, useValue: { forgottenPasswordRequest: answer } },
    ],
  });
  const fixture = TestBed.createComponent(ResetPasswordComponent);
  await fixture.whenStable();
  const page = fixture.nativeElement as HTMLElement;
  const field = page.querySelector('input')!;
  const button = page.querySelector<HTMLButtonElement>('.btn--main')!;
  field.value = address;
  // Assigning value fires no event; without this one the form control would stay empty and send
  // would return at once.
  field.dispatchEvent(new Event('input'));

  // Clicks before the next redraw, as Enter right after the last letter does. The
  // button still looks disabled.
  button.click();
  await vi.waitFor(() => expect(messages).toHaveLength(1));
  // The message appears before send is through. One timer turn lets it clear the field and release
  // the button.
  await new Promise((resolve) => setTimeout(resolve));
  await fixture.whenStable();
  // An emptied field must disable the button again, a kept address must leave it usable.
  expect(button.getAttribute('aria-disabled')).toBe(String(field.value === ''));
  return { closed: dismiss.mock.calls.length > 0, left: field.value, messages };
}

describe('a request for a new password', () => {
  it.each([
    { status: 'OK' as const, closed: true },
    { status: 'ERROR' as const, closed: false },
  ])('answered with $status closes the dialog: $closed', async ({ status, closed }) => {
    const message = 'Proverite poštu';

    const outcome = await request(async () => ({ ovixResponseStatus: status, message }));

    // The field is empty after both statuses, since any answer clears it; only OK closes the
    // dialog.
    expect(outcome).toEqual({ closed, left: '', messages: [message] });
  });

  it('without an answer can be sent again', async () => {
    const outcome = await request(() => Promise.reject(new Error('offline')));

    expect(outcome).toEqual({ closed: false, left: address, messages: ['account.no_answer'] });
  });
});
