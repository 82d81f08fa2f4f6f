import { Component, inject, input } from '@angular/core';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { TranslatePipe } from '@ngx-translate/core';
import { closeOnLogout } from '../../../account/login/close-on-logout';
import { ParameterStore } from '../../../platform/base/parameter-store';
import { SkyDeskChatService } from '../../../platform/start-up/sky-desk-chat.service';
import { DialogTitleComponent } from '../../../shared/dialogs/dialog-title/dialog-title.component';
import { ServerTextDirective } from '../../../shared/markup/server-text.directive';
import { UtilsService } from '../../../shared/platform-checks/utils.service';

/** Says why the operator has refused a withdrawal, and leads to people who can help. */
@Component({
  selector: 'tq-contact-support-modal',
  templateUrl: './contact-support-modal.component.html',
  styleUrl: './contact-support-modal.component.css',
  imports: [DialogTitleComponent, ServerTextDirective, TranslatePipe],
})
export class ContactSupportModalComponent {
  private readonly dialog = inject(IonModalToken);
  private readonly skyDeskChatService = inject(SkyDeskChatService);
  private readonly utilsService = inject(UtilsService);

  readonly title = input('');
  readonly message = input('');

  protected readonly telephone = ParameterStore.getIcParameterValue('externalLinks.telephone');

  constructor() {
    closeOnLogout();
  }

  protected openChat(): void {
    if (this.skyDeskChatService.isEnabled()) {
      this.skyDeskChatService.open(this.utilsService.isIosApplication());
    }
    this.closeModal();
  }

  protected closeModal(): void {
    void this.dialog.dismiss();
  }
}
