import {
  Component,
  DestroyRef,
  inject,
  input,
  inputBinding,
  outputBinding,
  reflectComponentType,
  Type,
  viewChild,
  ViewContainerRef,
} from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { combineLatest, defer, startWith, Subject, switchMap } from 'rxjs';
import { LoadState } from '../../shared/load-state';
import { NotLoadedComponent } from '../../shared/not-loaded/not-loaded.component';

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
export class MethodScreenComponent {
  readonly load = input.required<() => Promise<Type<unknown>>>();
  /** Inputs of the screen by name. Those that it does not have are left out. */
  readonly values = input<Record<string, unknown>>({});
  /** What to do with its outputs, by name. */
  readonly listeners = input<Record<string, (value: never) => void>>({});

  protected readonly loadState = new LoadState();
  protected readonly tries = new Subject<void>();
  private readonly place = viewChild.required('place', { read: ViewContainerRef });

  constructor() {
    combineLatest([toObservable(this.load), this.tries.pipe(startWith(undefined))])
      .pipe(
        switchMap(([load]) => this.loadState.watch(defer(load))),
        takeUntilDestroyed(inject(DestroyRef)),
      )
      .subscribe((screen) => this.show(screen));
  }

  private show(screen: Type<unknown>): void {
    const { inputs = [], outputs = [] } = reflectComponentType(screen) ?? {};
    const listeners = this.listeners();
    this.place().clear();
    this.place().createComponent(screen, {
      bindings: [
        ...inputs
          .filter(({ templateName }) => templateName in this.values())
          .map(({ templateName }) => inputBinding(templateName, () => this.values()[templateName])),
        ...outputs
          .filter(({ templateName }) => templateName in listeners)
          .map(({ templateName }) => outputBinding(templateName, listeners[templateName])),
      ],
    });
  }
}
