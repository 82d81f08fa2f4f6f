import { Directive, ElementRef, inject } from '@angular/core';
import { GlobalConfig } from '../base/configuration/global-config';

let design: CSSStyleSheet | undefined;

/**
 * Gives a content area of the kit the client's scroll bars. The styles of the
 * page do not reach inside it.
 */
@Directive({ selector: '[tqScrollbarDesign]' })
export class ScrollbarDesignDirective {
  constructor() {
    const { shadowRoot } = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    shadowRoot?.adoptedStyleSheets.push(sharedDesign());
  }
}

function sharedDesign(): CSSStyleSheet {
  if (!design) {
    design = new CSSStyleSheet();
    design.replaceSync(GlobalConfig.scrollCustomStyle);
  }
  return design;
}
