/** The provider's script. */
interface Recaptcha {
  /** Calls back when widgets can be drawn. */
  ready(call: () => void): void;
  /** Draws a widget and returns its number. */
  render(
    place: HTMLElement,
    options: {
      sitekey: string;
      theme: 'light' | 'dark';
      callback: (answer: string) => void;
      'expired-callback': () => void;
    },
  ): number;
  reset(widget: number): void;
}

/** Missing until the provider's script runs. */
export const findRecaptcha = (): Recaptcha | undefined =>
  (globalThis as { grecaptcha?: Recaptcha }).grecaptcha;
