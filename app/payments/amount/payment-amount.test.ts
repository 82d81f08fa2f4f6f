import { signal } from '@angular/core';
import { AmountRules, PaymentAmount, readAmountSteps } from './payment-amount';

const limits: AmountRules = { isChecked: true, min: 300, max: 5000 };

it.each([
  { typed: '1500', shown: '1500.00', value: '1500.00', fault: undefined },
  { typed: '1500,5', shown: '1500.50', value: '1500.50', fault: undefined },
  { typed: '1.500,50', shown: '1500.50', value: '1500.50', fault: undefined },
  { typed: '', shown: '', value: '', fault: 'missing' },
  { typed: '0', shown: '0.00', value: '0.00', fault: 'missing' },
  { typed: '299.99', shown: '299.99', value: '299.99', fault: 'min' },
  { typed: '1000000000', shown: '1000000000.00', value: '1000000000.00', fault: 'max' },
  // Neither may become another amount than the player sees.
  { typed: '1000.005', shown: '1000.005', value: '', fault: 'missing' },
  { typed: '-500', shown: '-500', value: '', fault: 'missing' },
  { typed: '99999999999999999', shown: '99999999999999999', value: '', fault: 'missing' },
])('"$typed" means "$value" ($fault)', ({ typed, ...meant }) => {
  const amount = new PaymentAmount(signal(limits));

  amount.type(typed);
  expect(amount.fault()).toBeUndefined();
  amount.settle();

  expect({ shown: amount.text(), value: amount.value(), fault: amount.fault() }).toEqual(meant);
});

it.each<{ name: string; rules: AmountRules; text: string; step: number; sum: string }>([
  { name: 'to an empty field', rules: limits, text: '', step: 500, sum: '500.00' },
  { name: 'without losing a hundredth', rules: limits, text: '50.1', step: 100, sum: '150.10' },
  { name: 'up to the maximum', rules: limits, text: '4500', step: 500, sum: '5000.00' },
  { name: 'nothing beyond it', rules: limits, text: '4501', step: 500, sum: '4501' },
  {
    name: 'nothing when the maximum is 0',
    rules: { isChecked: true, max: 0 },
    text: '',
    step: 500,
    sum: '',
  },
  {
    name: 'any sum without a maximum',
    rules: { isChecked: true },
    text: '',
    step: 5000,
    sum: '5000.00',
  },
  { name: 'nothing to an unclear text', rules: limits, text: '1.000', step: 500, sum: '1.000' },
])('a tap adds $name', ({ rules, text, step, sum }) => {
  const amount = new PaymentAmount(signal(rules));
  amount.type(text);

  amount.add(step);

  expect(amount.text()).toBe(sum);
});

it('reads the amounts to add, with blanks around the commas or without', () => {
  expect(readAmountSteps(' 100 , 200,500 ')).toEqual([100, 200, 500]);
  expect(readAmountSteps(undefined)).toEqual([]);
});
