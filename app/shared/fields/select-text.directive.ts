import { Directive, ElementRef, inject } from '@angular/core';

/**
 * Selects the text of a field when the player comes to it, so that what he types replaces it. Another tap
 * puts the caret where he wants it.
 */
@Directive({
  selector: 'input[tqSelectText]',
  host: {
    '(pointerdown)': 'beginTap()',
    // The finger scrolls the page.
    '(pointercancel)': 'endTap()',
    '(focus)': 'enter()',
    '(click)': 'finishTap()',
    '(blur)': 'endTap()',
  },
})
export class SelectTextDirective {
  private readonly field = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
  /** During the tap that brings the player to the field. Safari drops a selection made before its end. */
  private isEntering = false;

  protected beginTap(): void {
    this.isEntering = !this.hasFocus();
  }

  protected enter(): void {
    if (!this.isEntering) this.select();
  }

  protected finishTap(): void {
    const { selectionStart, selectionEnd } = this.field;
    // Whoever drags across the text selects a part of it.
    if (this.isEntering && selectionStart === selectionEnd) this.select();
    this.endTap();
  }

  protected endTap(): void {
    this.isEntering = false;
  }

  /** A dialog that still closes has taken the focus back, and selecting the text would take it again. */
  private select(): void {
    if (this.hasFocus()) this.field.select();
  }

  private hasFocus(): boolean {
    return document.activeElement === this.field;
  }
}
