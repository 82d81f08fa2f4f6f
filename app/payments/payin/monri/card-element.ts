import type { MonriAnswer, MonriParameters } from '../../../platform/payments/monri-records';

type CardField = 'card_number' | 'cvv' | 'expiry_date';
type Style = Record<string, string>;

/** Fields for a card that the provider's script draws. */
export interface CardElement {
  mount(placeId: string): void;
  onChange(call: (event?: { error?: { message?: string } }) => void): void;
  addChangeListener(field: CardField, call: (event?: { valid: boolean }) => void): void;
}

export interface MonriComponents {
  components(options: { clientSecret: string }): {
    create(kind: 'card', options: { style: object }): CardElement;
  };
  confirmPayment(card: CardElement, parameters: MonriParameters): Promise<MonriAnswer>;
}

type Factory = (
  authenticityToken: string | undefined,
  options: { locale: string },
) => MonriComponents;

/** Missing until the provider's script runs. */
export const findFactory = (): Factory | undefined => (globalThis as { Monri?: Factory }).Monri;

/** The fields lie in a frame of the provider, which does not have our font. */
const font = 'system-ui, sans-serif';

export function cardStyle(isLight: boolean): { base: Style; input: Record<string, Style> } {
  const [text, ground, line, fieldGround, fieldText] = isLight
    ? ['#011a3f', '#e4e6eb', '#ffffff', '#f2f3f5', '#011a3f']
    : ['#8D96A6', '#1B2C4C', '#1A2B48', '#31405D', '#fff'];
  return {
    base: {
      fontFamily: font,
      fontSize: '14px',
      color: text,
      textTransform: 'initial',
      background: ground,
    },
    input: {
      base: {
        fontFamily: font,
        fontSize: '18px',
        color: fieldText,
        background: fieldGround,
        border: `1px solid ${line}`,
        borderRadius: '5px',
        height: '2.8rem',
      },
      empty: { color: fieldText },
      invalid: { color: '#F44336', border: '1px solid #F44336' },
    },
  };
}
