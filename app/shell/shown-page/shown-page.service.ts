import { inject, Service } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { filter, map } from 'rxjs';
import { deepestRoute } from '../../shared/routes/deepest-route';
import { PageData } from '../paths/page-data';

export interface ShownPage extends Partial<PageData> {
  address: string;
}

/**
 * The page that the player sees. Pages in the stack stay alive, so a page cannot tell by its own
 * route whether it is shown.
 */
@Service()
export class ShownPageService {
  private readonly router = inject(Router);

  /** Changes with each navigation, also when the address stays the same. */
  readonly page = toSignal(
    this.router.events.pipe(
      filter((event) => event instanceof NavigationEnd),
      map(() => this.read()),
    ),
    { initialValue: this.read() },
  );

  private read(): ShownPage {
    return { ...deepestRoute(this.router).data, address: this.router.url };
  }
}
