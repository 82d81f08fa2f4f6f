import { Subject } from 'rxjs';

/** Tells each step through the history before the router hears of it. */
export const historySteps = new Subject<PopStateEvent>();

// Listeners are called in the order in which they were added, so this one is added before the client starts.
window.addEventListener('popstate', (step) => historySteps.next(step));
