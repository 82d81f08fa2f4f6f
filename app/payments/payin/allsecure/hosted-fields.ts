import { textOf } from '../../../platform/base/configuration/settings';
import { createPayment, type CvvState, type FieldStyle, type NumberState } from './payment-js';

export interface FieldLook {
  isLight: boolean;
  isModal: boolean;
}

/** Told when the player changes a field. The content itself stays with the provider. */
export interface FieldListener {
  numberChanged(state: NumberState): void;
  cvvChanged(state: CvvState): void;
}

const integrationKey = () => textOf('allSecure.publicIntegrationKey');

/** The fields stand in frames of the provider, so they inherit nothing from the page. */
function fieldStyle({ isLight, isModal }: FieldLook, leftPadding = 10, isFocused = false) {
  const grounds = isModal ? ['#e4e6eb', '#1C2C4D'] : ['#ffffff', '#101e39'];
  return {
    width: '100%',
    height: '100%',
    border: isFocused ? '1px solid #8d96a6' : 'none',
    outline: 'none',
    'font-size': '18px',
    'font-weight': 'bold',
    color: isLight ? '#1b2c4c' : '#f2f3f5',
    background: grounds[isLight ? 0 : 1],
    'padding-top': '10px',
    // The border takes its place from the padding, so that the text does not move.
    'padding-left': `${isFocused ? leftPadding - 1 : leftPadding}px`,
  };
}

/** Styles a field by its state. A wrong field does not show that it has the focus. */
function follow(
  set: (style: FieldStyle) => void,
  on: (event: 'focus' | 'blur', call: () => void) => void,
  look: FieldLook,
  leftPadding?: number,
) {
  let isWrong = false;
  const plain = () => set(fieldStyle(look, leftPadding));
  plain();
  on('focus', () => set(fieldStyle(look, leftPadding, !isWrong)));
  on('blur', plain);
  return (isValid: boolean) => {
    isWrong = !isValid;
    if (isWrong) plain();
  };
}

/**
 * The script finds places by their id. A covered page may still have places with the same ids, so only the
 * current ones carry them.
 */
function claim(place: HTMLElement, id: string): string {
  document.getElementById(id)?.removeAttribute('id');
  place.id = id;
  place.replaceChildren();
  return id;
}

/** Draws new fields for number and CVV. */
export function drawCardFields(
  places: { number: HTMLElement; cvv: HTMLElement },
  look: FieldLook,
  listener: FieldListener,
) {
  const payment = createPayment();
  const numberPlace = claim(places.number, 'number_div');
  const cvvPlace = claim(places.cvv, 'cvv_div2');
  payment.init(integrationKey(), numberPlace, cvvPlace, (fields) => {
    // On the page the icon of the card stands in front of the number.
    const markNumber = follow(
      (style) => fields.setNumberStyle(style),
      (event, call) => fields.numberOn(event, call),
      look,
      look.isModal ? 12 : 40,
    );
    fields.onNumberInput((state) => {
      markNumber(state.validNumber);
      listener.numberChanged(state);
    });
    followCvv(fields, look, listener);
  });
  return payment;
}

/** Draws a field in which the player enters the CVV of a saved card. */
export function drawCvvField(
  place: HTMLElement,
  savedCard: string,
  look: FieldLook,
  listener: Pick<FieldListener, 'cvvChanged'>,
) {
  const payment = createPayment();
  payment.initCvvRefresh(integrationKey(), savedCard, claim(place, 'cvv_div1'), (fields) =>
    followCvv(fields, look, listener),
  );
  return payment;
}

type CvvCalls = Parameters<Parameters<ReturnType<typeof createPayment>['initCvvRefresh']>[3]>[0];

function followCvv(
  fields: CvvCalls,
  look: FieldLook,
  listener: Pick<FieldListener, 'cvvChanged'>,
): void {
  const mark = follow(
    (style) => fields.setCvvStyle(style),
    (event, call) => fields.cvvOn(event, call),
    look,
  );
  fields.onCvvInput((state) => {
    mark(state.validCvv);
    listener.cvvChanged(state);
  });
}
