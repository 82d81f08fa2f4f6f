import { NavigationCancel, NavigationEnd, NavigationError, Router } from '@angular/router';
import { filter, firstValueFrom } from 'rxjs';

const ends = [NavigationEnd, NavigationCancel, NavigationError];

/** Waits for a page that is still loading. */
export async function pageIsOpen({ currentNavigation, events }: Router): Promise<void> {
  if (!currentNavigation()) return;
  await firstValueFrom(events.pipe(filter((event) => ends.some((end) => event instanceof end))));
}
