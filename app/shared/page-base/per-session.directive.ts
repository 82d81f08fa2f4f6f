import {
  booleanAttribute,
  Directive,
  effect,
  inject,
  input,
  TemplateRef,
  untracked,
  ViewContainerRef,
} from '@angular/core';
import { AuthStateService } from '../../platform/base/session/auth-state.service';

/**
 * Draws its content anew for each session, and nothing without one. The next player can find a page open, but
 * not what belongs to the last one.
 */
@Directive({ selector: '[tqPerSession]' })
export class PerSessionDirective {
  /** For content that can also be seen without a session. */
  readonly alsoLoggedOut = input(false, { transform: booleanAttribute });

  constructor() {
    const authStateService = inject(AuthStateService);
    const content = inject<TemplateRef<unknown>>(TemplateRef);
    const place = inject(ViewContainerRef);
    effect(() => {
      const isShown = Boolean(authStateService.getToken()) || this.alsoLoggedOut();
      untracked(() => {
        place.clear();
        if (isShown) place.createEmbeddedView(content);
      });
    });
  }
}
