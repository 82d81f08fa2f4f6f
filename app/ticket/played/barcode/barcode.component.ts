import { afterRenderEffect, Component, ElementRef, input, viewChild } from '@angular/core';
import JsBarcode from 'jsbarcode';

/**
 * A barcode for the scanner of a betting shop. It is black on white in both themes,
 * as the scanner needs it.
 */
@Component({
  selector: 'tq-barcode',
  template: `<svg #bars aria-hidden="true"></svg>{{ value() }}`,
  styleUrl: './barcode.component.css',
})
export class BarcodeComponent {
  readonly value = input.required<string>();

  private readonly bars = viewChild.required<ElementRef<SVGElement>>('bars');

  constructor() {
    afterRenderEffect(() =>
      JsBarcode(this.bars().nativeElement, this.value(), {
        format: 'CODE128',
        height: 64,
        margin: 12,
        displayValue: false,
      }),
    );
  }
}
