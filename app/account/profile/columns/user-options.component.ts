import { Component, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { UserProfileOptionsComponent } from '../options/user-profile-options.component';

/** The links to bank and account, in the left column beside the account pages. */
@Component({
  selector: 'tq-user-options',
  templateUrl: './user-options.component.html',
  styleUrl: './user-options.component.css',
  imports: [TranslatePipe, UserProfileOptionsComponent],
})
export class UserOptionsComponent {
  protected readonly panels = [
    { type: 'profile-bank', heading: 'pio-profile-bank', isOpen: signal(true) },
    { type: 'user-account', heading: 'pio-profile-user-account', isOpen: signal(true) },
  ];
}
