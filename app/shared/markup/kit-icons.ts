/**
 * The kit's icons write markup to the page, which the content policy allows only after the
 * code that cleans markup is loaded. So the icon element is defined after that code. Only
 * screens with such an icon load it.
 */
export function defineKitIconsAfterCleaning(): void {
  const define = customElements.define.bind(customElements);
  let cleaning: Promise<unknown> | undefined;
  customElements.define = (name, element, options) => {
    if (name !== 'ion-icon') define(name, element, options);
    // Each kit element that contains an icon calls this again while the icon is not defined.
    else
      cleaning ??= import('../../platform/base/outside/default-policy').then(() =>
        define(name, element, options),
      );
  };
}
