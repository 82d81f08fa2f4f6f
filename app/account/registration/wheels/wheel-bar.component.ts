import { Component, output } from '@angular/core';

/** The two buttons above a wheel. */
@Component({
  selector: 'tq-wheel-bar',
  template: `
    <button type="button" (click)="confirm.emit()">OK</button>
    <button type="button" (click)="leave.emit()">Cancel</button>
  `,
  styles: `
    :host {
      display: flex;
      justify-content: space-between;
      height: 48px;
      padding: 0 8px;
      border-bottom: 1px solid var(--line);
    }
    button {
      min-width: 64px;
      padding: 0 12px;
      color: var(--accent);
      font-size: var(--fs-16);
      font-weight: var(--fw-label);
      outline-offset: -4px;
    }
    button:last-child {
      color: var(--ink-muted);
      font-weight: var(--fw-text);
    }
  `,
})
export class WheelBarComponent {
  readonly confirm = output();
  readonly leave = output();
}
