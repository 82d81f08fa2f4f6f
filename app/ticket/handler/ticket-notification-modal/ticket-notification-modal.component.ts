/*
 * Shows one message of the bet slip in an Ionic modal, with an optional icon and a row of buttons.
 * The buttons are checked as they enter through the input, so press() can rely on a handler. A tap
 * runs that handler and then dismisses the modal.
 */
import { Component, effect, ElementRef, inject, input, viewChild } from '@angular/core';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { TranslatePipe } from '@ngx-translate/core';
import { nameDialog } from '../../../shared/dialogs/name-dialog';
import { ServerTextDirective } from '../../../shared/markup/server-text.directive';
import { serverText } from '../../../shared/markup/server-text';

export interface NotificationButton {
  text: string;
  handler: () => void;
}

/** Icon of each kind of message. */
const signs: Record<string, string> = {
  success: 'check-mark-circle',
  error: 'icon-close',
  warning: 'icon-alert',
  info: 'icon-info',
};

/** The pop-up of the bet slip: one message, and buttons for what the player can do next. */
@Component({
  selector: 'tq-ticket-notification-modal',
  templateUrl: './ticket-notification-modal.component.html',
  styleUrl: './ticket-notification-modal.component.css',
  imports: [ServerTextDirective, TranslatePipe],
})
export class TicketNotificationModalComponent {
  private readonly dialog = inject(IonModalToken);

  /** Already translated. */
  readonly message = input('');
  readonly showIcon = input(false);
  readonly alertMark = input('');
  readonly buttons = input([], { transform: onlyButtons });

  protected readonly signs = signs;
  private readonly closing = viewChild.required<ElementRef<HTMLElement>>('closing');

  constructor() {
    // Runs again when the message changes, so the name of the dialog follows it.
    effect(() => nameDialog(this.dialog, serverText(this.message())));
    // In Safari, the dialog itself would have the focus, and Enter would not close the message.
    const takeFocus = () => this.closing().nativeElement.focus();
    // The button is looked up only when the modal has been presented, since a required viewChild
    // throws while the view does not exist yet.
    this.dialog.addEventListener('didPresent', takeFocus, { once: true });
  }

  protected press({ handler }: NotificationButton): void {
    // If the handler throws, closeModal() is not reached and the message stays open.
    handler();
    this.closeModal();
  }

  protected closeModal(): void {
    void this.dialog.dismiss();
  }
}

function onlyButtons(elements: unknown[] | undefined): NotificationButton[] {
  return (elements ?? []).filter((element): element is NotificationButton => {
    // Null and undefined become an empty object and fail the check below instead of throwing. A
    // bare string such as 'OK' has no text property and is dropped too.
    const { text, handler } = (element ?? {}) as Partial<NotificationButton>;
    const isButton = typeof text === 'string' && typeof handler === 'function';
    if (!isButton) console.warn('Invalid button element:', element);
    return isButton;
  });
}
