import { Component, input, model } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** A part of the phone's offer pages under a heading that opens and closes it. */
@Component({
  selector: 'tq-phone-section',
  template: `
    <h2>
      <button
        type="button"
        class="section-head"
        [attr.aria-expanded]="isOpen()"
        [attr.aria-label]="heading() ? null : ('global.please_wait' | translate)"
        (click)="isOpen.set(!isOpen())"
      >
        <i [class]="icon()" aria-hidden="true"></i>
        <span class="ellipsis" [attr.id]="idOf('label')" [class.skeleton]="!heading()">{{
          heading()
        }}</span>
        <i
          [attr.id]="idOf('arrow')"
          [class]="isOpen() ? 'icon-arrow-up' : 'icon-arrow-down'"
          aria-hidden="true"
        ></i>
      </button>
    </h2>
    <div [hidden]="!isOpen()"><ng-content /></div>
  `,
  styleUrl: './phone-section.component.css',
  host: { '[attr.id]': "idOf('title')" },
  imports: [TranslatePipe],
})
export class PhoneSectionComponent {
  /** Empty while it is loading. */
  readonly heading = input.required<string>();
  readonly icon = input.required<string>();
  readonly isOpen = model(true);
  /** What the ids of the section and its parts begin with. Without it, they have none. */
  readonly name = input<string>();

  protected idOf(part: string): string | null {
    return this.name() ? `${this.name()}-${part}` : null;
  }
}
