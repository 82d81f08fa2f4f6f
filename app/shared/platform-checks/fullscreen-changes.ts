import { fromEvent, merge } from 'rxjs';

/** Emits each time something begins or ends to fill the screen. */
export const fullscreenChanges = merge(
  fromEvent(document, 'fullscreenchange'),
  // Safari before version 16.4
  fromEvent(document, 'webkitfullscreenchange'),
);
