import { Component, effect, inject, input } from '@angular/core';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { TranslatePipe } from '@ngx-translate/core';
import { textOf } from '../../../platform/base/configuration/settings';
import { ChatWindowService } from '../../../shared/chat/chat-window.service';
import { closeOnLogout } from '../../../shared/dialogs/close-on-logout';
import { DialogTitleComponent } from '../../../shared/dialogs/dialog-title/dialog-title.component';
import { describeDialog } from '../../../shared/dialogs/name-dialog';
import { serverText } from '../../../shared/markup/server-text';
import { ServerTextDirective } from '../../../shared/markup/server-text.directive';

/** Says why the operator has refused a withdrawal, and leads to people who can help. */
@Component({
  selector: 'tq-contact-support-modal',
  templateUrl: './contact-support-modal.component.html',
  styleUrl: './contact-support-modal.component.css',
  imports: [DialogTitleComponent, ServerTextDirective, TranslatePipe],
})
export class ContactSupportModalComponent {
  private readonly dialog = inject(IonModalToken);
  private readonly chatWindowService = inject(ChatWindowService);

  readonly title = input('');
  readonly message = input('');

  protected readonly hasChat = this.chatWindowService.isEnabled();
  protected readonly telephone = textOf('externalLinks.telephone');

  constructor() {
    closeOnLogout();
    effect(() => describeDialog(this.dialog, serverText(this.message())));
  }

  protected openChat(): void {
    this.chatWindowService.open();
    this.closeModal();
  }

  protected closeModal(): void {
    void this.dialog.dismiss();
  }
}
