import { Component, effect, input, untracked, viewChild, ViewContainerRef } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { retriablePart } from '../../shared/client-parts';
import { Loaded } from '../../shared/loaded';
import { NotLoadedComponent } from '../../shared/not-loaded/not-loaded.component';
import type { FilledScreen, MethodScreen } from './method-screen';

/** Loads the screen of a payment method and shows it. */
@Component({
  selector: 'tq-method-screen',
  template: `
    @if (loaded.isLoading()) {
      <div class="spin spin--list" aria-hidden="true"></div>
    } @else if (loaded.hasFailed()) {
      <tq-not-loaded text="payment.method_not_loaded" (tryAgain)="loaded.load()" />
    }
    <ng-container #place />
  `,
  imports: [NotLoadedComponent],
})
export class MethodScreenComponent<Page> {
  readonly screen = input.required<MethodScreen<Page>>();
  readonly page = input.required<Page>();

  protected readonly loaded = new Loaded(
    () => retriablePart(this.screen()(this.page)),
    toObservable(this.screen),
  );
  private readonly place = viewChild.required('place', { read: ViewContainerRef });

  constructor() {
    effect(() => {
      const screen = this.loaded.get();
      if (screen) untracked(() => this.show(screen));
    });
  }

  private show({ component, bindings }: FilledScreen): void {
    this.place().clear();
    this.place().createComponent(component, { bindings });
  }
}
