import { Directive, output } from '@angular/core';

/** Takes files that the player drops on the element. Elsewhere the browser would open them in place of the page. */
@Directive({
  selector: '[tqDragAndDrop]',
  host: {
    '(dragover)': 'keep($event)',
    '(dragleave)': 'keep($event)',
    '(drop)': 'drop($event)',
  },
})
export class DragAndDropDirective {
  /** Once for each file. */
  readonly dropfiles = output<File>();

  protected keep(event: DragEvent): void {
    event.preventDefault();
    event.stopPropagation();
  }

  protected drop(event: DragEvent): void {
    this.keep(event);
    for (const file of event.dataTransfer?.files ?? []) this.dropfiles.emit(file);
  }
}
