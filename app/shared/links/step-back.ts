import { Location } from '@angular/common';
import { Router } from '@angular/router';
import { firstValueFrom, race, tap, timer } from 'rxjs';
import { nextTask } from '../next-task';
import { entryBefore } from './entry-before';
import { historySteps } from './history-steps';

/** A step back takes far less. When only a frame in the page has gone back, the browser tells nobody. */
const longestStepMs = 1000;

/** Takes back the entry of a cover that has closed. Only a step to another page is told to the router. */
export async function stepBack(location: Location, router: Router): Promise<void> {
  const path = location.path(true);
  const step = historySteps.pipe(
    tap((event) => {
      const isSamePage = location.path(true) === path || location.isCurrentPathEqualTo(router.url);
      // Whoever listens for the player's steps back would close what has opened in place of the cover.
      if (isSamePage) event.stopImmediatePropagation();
    }),
  );
  const end = firstValueFrom(race(step, timer(longestStepMs)));
  const before = entryBefore();
  if (before) before.open();
  else location.back();
  await end;
  // After a reload, another page stands below. The router begins to open it in a task of its own.
  await nextTask();
}
