import { closeWithPage, keepUntilRead } from './close-with-page';

/** "Refused" is read within half a second. */
it.each([
  { name: 'statistics', closes: true },
  { name: 'a question about money', backdropDismiss: false, closes: false },
  { name: 'the result of a bet that has just come', readFor: 100, closes: false },
  { name: 'the result of a bet that could be read', readFor: 500, closes: true },
])('another page closes a dialog: $name', ({ backdropDismiss = true, readFor, closes }) => {
  vi.useFakeTimers();
  const dismiss = vi.fn();
  const dialog = Object.assign(document.createElement('ion-modal'), { backdropDismiss, dismiss });
  document.body.append(dialog);
  if (readFor) {
    keepUntilRead(dialog, 'Refused');
    vi.advanceTimersByTime(readFor);
  }

  closeWithPage();

  expect(dismiss).toHaveBeenCalledTimes(closes ? 1 : 0);
  dialog.remove();
  vi.useRealTimers();
});
