/** Ends a step of long work: the browser draws and answers taps before the next one begins. */
export function nextTask(): Promise<void> {
  return new Promise((resolve) => setTimeout(resolve));
}
