/**
 * What a tap beside it closes, the browser's Back closes too: it would stand over another page. A
 * question that only its answer may close stays.
 */
export function closeOnWayBack(overlay: HTMLIonModalElement | HTMLIonAlertElement): void {
  if (!overlay.backdropDismiss) return;
  const close = () => void overlay.dismiss(undefined, 'backdrop');
  window.addEventListener('popstate', close);
  void overlay.onDidDismiss().then(() => window.removeEventListener('popstate', close));
}
