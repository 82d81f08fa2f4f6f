import {
  afterNextRender,
  Component,
  ElementRef,
  inject,
  Injector,
  input,
  output,
} from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { skip } from 'rxjs';

/**
 * Shows the picture of a document, which the player can discard. Until there is one, it shows what stands
 * inside: the ways to get a picture. What the player should know about it stands inside as `span`.
 */
@Component({
  selector: 'tq-photo-frame',
  templateUrl: './photo-frame.component.html',
  styleUrl: './photo-frame.component.css',
  imports: [TranslatePipe],
})
export class PhotoFrameComponent {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);

  /** As data address. */
  readonly picture = input<string>();
  readonly isPreparing = input(false);
  readonly discard = output();

  constructor() {
    toObservable(this.picture)
      .pipe(skip(1), takeUntilDestroyed())
      .subscribe(() => this.keepFocus());
  }

  /** The buttons change with the picture. When the one with the focus has gone, the first new one gets it. */
  private keepFocus(): void {
    afterNextRender(
      () => {
        if (document.activeElement === document.body) this.element.querySelector('button')?.focus();
      },
      { injector: this.injector },
    );
  }
}
