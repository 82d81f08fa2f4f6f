import { Component, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { OfferCategory } from '../../../platform/offer/offer-records';
import { nameOrExtras } from '../name-or-extras';

/** A league group in the side tree of the desktop. Elements inside this one stand before its name. */
@Component({
  selector: 'tq-group-row',
  template: `
    <button
      type="button"
      class="tree-row--main"
      [attr.aria-expanded]="expanded()"
      (click)="unfold.emit()"
    >
      <ng-content />
      <span class="name">{{ name() }}</span>
    </button>
    <button
      type="button"
      class="badge"
      [class.selekcija]="selected()"
      [attr.aria-label]="'offer.show_matches' | translate: { name: name(), count: group().count }"
      [attr.aria-pressed]="selected()"
      (click)="choose.emit()"
    >
      {{ group().count }}
    </button>
  `,
  host: { class: 'tree-row tree-row--group', '[title]': 'name()' },
  imports: [TranslatePipe],
})
export class GroupRowComponent {
  readonly group = input.required<Pick<OfferCategory, 'name' | 'count'>>();
  /** The group is open and its leagues stand below it. */
  readonly expanded = input.required<boolean>();
  /** The matches of the group are listed. */
  readonly selected = input.required<boolean>();
  readonly unfold = output();
  readonly choose = output();

  protected readonly name = nameOrExtras(() => this.group().name);
}
