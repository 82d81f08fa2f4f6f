const quietMs = 3000;

/** Runs a task when the first screen no longer needs the line and the browser has nothing to do. */
export function afterFirstScreen(task: () => void): void {
  setTimeout(() => {
    // Not every browser tells when it is idle.
    if ('requestIdleCallback' in window) requestIdleCallback(task);
    else task();
  }, quietMs);
}
