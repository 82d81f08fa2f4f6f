import { inject } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { filter, Observable, startWith } from 'rxjs';
import { StateValue } from '../../platform/base/state/state-value';
import { deepestRoute } from './deepest-route';

/**
 * One choice of the player in the query of a page's address, such as `?sport=T`. It stays while another page
 * covers this one. Create it in a field of a service.
 */
export class AddressChoice {
  private readonly router = inject(Router);
  private readonly value = new StateValue('');
  /** Emits with each visit of the page, also when the choice is the same. */
  readonly changes: Observable<string> = this.value.changes;

  /** `origin` is that of the page's route data. */
  constructor(
    private readonly origin: string,
    private readonly name: string,
  ) {
    this.router.events
      .pipe(
        filter((event) => event instanceof NavigationEnd),
        startWith(undefined),
        filter(() => this.isOpen()),
      )
      .subscribe(() => this.value.publish(this.read()));
  }

  /** Whether the player sees the page, and no other one above it. */
  isOpen(): boolean {
    return deepestRoute(this.router).data['origin'] === this.origin;
  }

  /** "" when the address names nothing. */
  get(): string {
    return this.value.get();
  }

  /** Writes another choice into the address. With `replaceUrl`, the way back does not lead to the former one. */
  open(value: string, { replaceUrl = false } = {}): void {
    void this.router.navigate([], {
      queryParams: { [this.name]: value || null },
      queryParamsHandling: 'merge',
      replaceUrl,
    });
  }

  private read(): string {
    return deepestRoute(this.router).queryParamMap.get(this.name) ?? '';
  }
}
