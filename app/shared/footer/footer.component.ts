import { NgComponentOutlet } from '@angular/common';
import { Component, ElementRef, inject, Type } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { map, Observable, switchMap, take } from 'rxjs';
import { afterFirstScreen } from '../after-first-screen';
import { latePart } from '../client-parts';

/** Each frame has a footer of its own. The next one has its content at once: the way back may lead to a link in it. */
let loadedContent: Type<unknown> | undefined;

/**
 * The footer of the desktop pages. Most pages show it only when they are scrolled to their end, so its
 * content is loaded late.
 */
@Component({
  selector: 'tq-footer',
  template: `<ng-container *ngComponentOutlet="content() ?? null" />`,
  styles: `
    :host {
      display: block;
      width: 100%;
      max-width: var(--page-max);
      /* Keeps the footer's height free while it loads, so that the page does not jump under a
         player who scrolls down. */
      min-height: 428px;
      margin: 0 auto;
      border-top: 1px solid var(--line);
      background: var(--ground);
      contain: content;
    }
  `,
  imports: [NgComponentOutlet],
  host: { role: 'contentinfo' },
})
export class FooterComponent {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected readonly content = toSignal(
    new Observable<void>((observer) => {
      const view = new IntersectionObserver((entries) => {
        if (entries.some((entry) => entry.intersectionRatio > 0)) observer.next();
      });
      view.observe(this.host);
      afterFirstScreen(() => observer.next());
      return () => view.disconnect();
    }).pipe(
      take(1),
      switchMap(() => latePart(() => import('./footer-content.component'))),
      map((file): Type<unknown> | undefined => (loadedContent = file.FooterContentComponent)),
    ),
    { initialValue: loadedContent },
  );
}
