/**
 * The kit's icons write their pictures to the page as markup, and the content policy lets no markup
 * through before the cleaning stands. So the icon element is only defined after it: the first screen
 * with an icon loads the cleaning, and no other has to.
 */
export function defineKitIconsAfterCleaning(): void {
  const define = customElements.define.bind(customElements);
  let cleaning: Promise<unknown> | undefined;
  customElements.define = (name, element, options) => {
    if (name !== 'ion-icon') define(name, element, options);
    // Every kit part with an icon asks for the definition as long as it is missing.
    else cleaning ??= import('./clean-markup').then(() => define(name, element, options));
  };
}
