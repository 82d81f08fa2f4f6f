/*
 * Pins the whole text of an order: order of parts, zero amount, line breaks in the address, and
 * capitals that keep their Serbian marks.
 */
import { toQrText } from './payment-order';

it('is read by the apps of banks', () => {
  const text = toQrText({
    account: '160000000071522347',
    ccy: 'RSD',
    recipient: 'Šabac d.o.o.',
    address: ['Đure Jakšića 1', '11000 Beograd'],
    reference: '123',
    purpose: 'Uplata na račun igrača',
  });

  expect(text).toBe(
    'K:PR|V:01|C:1|R:160000000071522347|I:RSD0,00|N:ŠABAC D.O.O.\nĐURE JAKŠIĆA 1\n11000 BEOGRAD|' +
      'RO:00123|SF:289|S:UPLATA NA RAČUN IGRAČA',
  );
});
