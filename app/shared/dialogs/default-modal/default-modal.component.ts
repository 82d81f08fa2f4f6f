import { Component, effect, inject, input } from '@angular/core';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { TranslatePipe } from '@ngx-translate/core';
import { HomeNavigationToken } from '../../../platform/base/page/home-navigation';
import { serverText } from '../../markup/server-text';
import { ServerTextDirective } from '../../markup/server-text.directive';
import { DialogTitleComponent } from '../dialog-title/dialog-title.component';
import { HelpRowComponent } from '../help-row/help-row.component';
import { describeDialog } from '../name-dialog';

/** A message with one button. Its result is `{ confirm: true }`, or nothing when it was closed. */
@Component({
  selector: 'tq-default-modal',
  templateUrl: './default-modal.component.html',
  styleUrl: './default-modal.component.css',
  imports: [DialogTitleComponent, HelpRowComponent, ServerTextDirective, TranslatePipe],
})
export class DefaultModalComponent {
  private readonly dialog = inject(IonModalToken);
  private readonly homeNavigation = inject(HomeNavigationToken);

  readonly title = input('');
  readonly message = input('');
  readonly backToHome = input(false);
  readonly buttonTitle = input('');
  readonly showCheckMark = input(false);

  constructor() {
    effect(() => describeDialog(this.dialog, serverText(this.message())));
  }

  protected confirm(): void {
    if (this.backToHome()) void this.homeNavigation.goHome('back');
    void this.dialog.dismiss({ confirm: true });
  }
}
