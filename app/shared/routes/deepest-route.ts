import { ActivatedRouteSnapshot, Router } from '@angular/router';

/** The route of the page itself; those above it are its frames. */
export function deepestRoute(router: Router): ActivatedRouteSnapshot {
  let route = router.routerState.snapshot.root;
  while (route.firstChild) route = route.firstChild;
  return route;
}
