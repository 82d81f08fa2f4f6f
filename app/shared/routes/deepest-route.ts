import { ActivatedRouteSnapshot, Router } from '@angular/router';

/** The route of the open page itself. The routes above it are its layouts. */
export function deepestRoute(router: Router): ActivatedRouteSnapshot {
  let route = router.routerState.snapshot.root;
  while (route.firstChild) route = route.firstChild;
  return route;
}
