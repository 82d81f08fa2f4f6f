import { NgComponentOutlet } from '@angular/common';
import { Component, inject } from '@angular/core';
import { HeaderPartsService } from '../header-parts.service';

/** The place under the header where the notices appear once they are loaded. */
@Component({
  selector: 'tq-notices-place',
  template: `<ng-container *ngComponentOutlet="parts()?.HeaderNoticesComponent ?? null" />`,
  imports: [NgComponentOutlet],
})
export class NoticesPlaceComponent {
  protected readonly parts = inject(HeaderPartsService).parts;
}
