import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ServerTextDirective } from '../../markup/server-text.directive';
import { DialogTitleComponent } from '../dialog-title/dialog-title.component';
import { HelpRowComponent } from '../help-row/help-row.component';
import { DefaultModalComponent } from './default-modal.component';

/** The default dialog with an element name of its own, for the results of ticket checks. */
@Component({
  selector: 'tq-ticket-status-modal',
  templateUrl: './default-modal.component.html',
  styleUrl: './default-modal.component.css',
  imports: [DialogTitleComponent, HelpRowComponent, ServerTextDirective, TranslatePipe],
})
export class TicketStatusModalComponent extends DefaultModalComponent {}
