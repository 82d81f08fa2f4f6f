/** Names the wheels of a dialog for a date, because the kit itself names them in English only. */
export function nameWheels(dialog: HTMLElement, locale: string | undefined): void {
  const names = new Intl.DisplayNames(locale, { type: 'dateTimeField' });
  dialog.addEventListener('didPresent', () => {
    const wheels = dialog.querySelector('ion-datetime')?.shadowRoot;
    for (const part of ['day', 'month', 'year']) {
      // Without its name, a wheel can still be turned.
      wheels?.querySelector(`.${part}-column`)?.setAttribute('aria-label', names.of(part) ?? part);
    }
  });
}
