import { toParameters } from './payment-parameters';

const data = {
  address: 'Savska 1',
  zip: null,
  city: 'Niš',
  country: 'RS',
  phone: null,
  fullName: 'Ana',
};

it('masks only what has another value, and fills what the provider cannot miss', () => {
  expect(toParameters(data, 'Glavna 5#21000##DE', '7100')).toEqual({
    address: 'Glavna 5',
    zip: '21000',
    city: 'Niš',
    country: 'DE',
    phone: '11000',
    fullName: '7100',
  });
  expect(toParameters(data, undefined, '7100')).toMatchObject({
    address: 'Savska 1',
    fullName: 'Ana',
  });
  expect(toParameters(data, 'Glavna 5', undefined)).toMatchObject({ fullName: 'Ana' });
});
