/*
 * Renders the slip's pop-up with one broken and one valid button, then taps the valid one. Both
 * the handler and the replaced dismiss write to one list, which shows their order.
 */
import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { provideTranslateService } from '@ngx-translate/core';
import { TicketNotificationModalComponent } from './ticket-notification-modal.component';

it('shows valid buttons only, and runs the tapped one before it closes', async () => {
  const warn = vi.spyOn(console, 'warn').mockReturnValue();
  const done: string[] = [];
  const dismiss = () => done.push('closed');
  // A real element, because the component adds a listener to its dialog; only dismiss is replaced.
  const dialog = Object.assign(document.createElement('ion-modal'), { dismiss });
  TestBed.configureTestingModule({
    providers: [provideTranslateService(), { provide: IonModalToken, useValue: dialog }],
  });
  // It has a text but no handler, so onlyButtons leaves it out and warns.
  const broken = { text: 'Broken' };
  const buttons = [broken, { text: 'OK', handler: () => done.push('pressed') }];
  const fixture = TestBed.createComponent(TicketNotificationModalComponent, {
    bindings: [inputBinding('buttons', () => buttons)],
  });
  dialog.append(fixture.nativeElement as Node);
  await fixture.whenStable();

  const shown = (fixture.nativeElement as HTMLElement).querySelectorAll<HTMLElement>(
    '.alert-buttons button',
  );
  expect([...shown].map(({ id }) => id)).toEqual(['ticket-notification-modal--button-ok']);
  expect(warn).toHaveBeenCalledExactlyOnceWith('Invalid button element:', broken);
  shown[0].click();
  // The other order would mean that the dialog was told to close before the tapped action had run.
  expect(done).toEqual(['pressed', 'closed']);
});
