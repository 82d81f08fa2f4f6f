import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { shortBrandName } from '../../../brand';

/** The name of the operator's own jackpot, as a picture. */
@Component({
  selector: 'tq-jackpot-logo',
  template: `
    <svg viewBox="-8 -114 380 127" role="img" [attr.aria-label]="'jackpot.name' | translate">
      <text x="188.5" y="-84" [attr.textLength]="isLong ? 364 : null">{{ name }}</text>
      <image href="/assets/casino/jackpot-logo.svg" x="-8" y="-114" width="380" height="127" />
    </svg>
  `,
  imports: [TranslatePipe],
  styles: `
    :host,
    svg {
      display: block;
    }
    text {
      fill: var(--highlight);
      font-size: 36px;
      font-weight: 800;
      letter-spacing: 13px;
      text-anchor: middle;
    }
  `,
})
export class JackpotLogoComponent {
  protected readonly name = shortBrandName.toUpperCase();
  /** Wider than the word below it, so its letters move together. */
  protected readonly isLong = this.name.length > 9;
}
