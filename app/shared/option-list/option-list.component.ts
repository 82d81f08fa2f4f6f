import { Component, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { ProfileList, ProfileOption } from './profile-option';

/** Links to account pages, one below the other. */
@Component({
  selector: 'tq-option-list',
  templateUrl: './option-list.component.html',
  styleUrl: './option-list.component.css',
  imports: [TranslatePipe],
})
export class OptionListComponent {
  readonly options = input.required<ProfileOption[]>();
  /** Decides how the rows look. */
  readonly list = input.required<ProfileList>();
  /** The option of the page on display. */
  readonly selected = input<ProfileOption>();
  readonly picked = output<ProfileOption>();
}
