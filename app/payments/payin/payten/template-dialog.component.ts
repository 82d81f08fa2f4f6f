import { NgTemplateOutlet } from '@angular/common';
import { Component, input, TemplateRef } from '@angular/core';

/** Shows a part of a screen's own template in a dialog. */
@Component({
  selector: 'tq-template-dialog',
  template: '<ng-container [ngTemplateOutlet]="content()" />',
  imports: [NgTemplateOutlet],
})
export class TemplateDialogComponent {
  readonly content = input.required<TemplateRef<unknown>>();
}
