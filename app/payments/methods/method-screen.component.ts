import { Component, DestroyRef, inject, input, viewChild, ViewContainerRef } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { combineLatest, defer, startWith, Subject, switchMap } from 'rxjs';
import { LoadState } from '../../shared/load-state';
import { NotLoadedComponent } from '../../shared/not-loaded/not-loaded.component';
import type { FilledScreen, MethodScreen } from './method-screen';

/** Loads the screen of a payment method and shows it. */
@Component({
  selector: 'tq-method-screen',
  template: `
    @if (loadState.isLoading()) {
      <div class="spin spin--list" aria-hidden="true"></div>
    } @else if (loadState.hasFailed()) {
      <tq-not-loaded text="payment.method_not_loaded" (tryAgain)="tries.next()" />
    }
    <ng-container #place />
  `,
  imports: [NotLoadedComponent],
})
export class MethodScreenComponent<Page> {
  readonly screen = input.required<MethodScreen<Page>>();
  readonly page = input.required<Page>();

  protected readonly loadState = new LoadState();
  protected readonly tries = new Subject<void>();
  private readonly place = viewChild.required('place', { read: ViewContainerRef });

  constructor() {
    combineLatest([toObservable(this.screen), this.tries.pipe(startWith(undefined))])
      .pipe(
        switchMap(([screen]) => this.loadState.watch(defer(() => screen(this.page)))),
        takeUntilDestroyed(inject(DestroyRef)),
      )
      .subscribe((screen) => this.show(screen));
  }

  private show({ component, bindings }: FilledScreen): void {
    this.place().clear();
    this.place().createComponent(component, { bindings });
  }
}
