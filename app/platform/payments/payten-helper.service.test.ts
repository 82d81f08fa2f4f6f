/*
 * Checks how the card helper formats typed numbers, finds a brand and refuses wrong card data. The
 * cases take a fresh helper from `newHelper`, whose operator address is empty.
 */
import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { DomainService } from '../base/configuration/domain.service';
import { PaytenHelperService } from './payten-helper.service';

const newHelper = () => {
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      { provide: DomainService, useValue: { getAddress: () => '' } },
    ],
  });
  return TestBed.inject(PaytenHelperService);
};

// In the last row the blank at index 4 is gone, with four digits before it. The fourth is dropped
// too, so 4111 2345 becomes 4112 345.
it.each([
  ['groups the digits', undefined, '4111111111111111', '4111 1111 1111 1111'],
  ['leaves its own result as it is', '4111 1', '4111 1', '4111 1'],
  [
    'drops what is no digit and what is too long',
    undefined,
    '4111-1111-1111-1111-99',
    '4111 1111 1111 1111',
  ],
  ['leaves letters to be refused', '4111', '4111l', '4111l'],
  ['deletes a letter alone', '4111l', '4111', '4111'],
  ['deletes the digit before a deleted blank', '4111 2345', '41112345', '4112 345'],
])('%s', (_, before, typed, shown) => {
  expect(newHelper().getFormattedCreditCardNumber(before, typed)).toBe(shown);
});

it.each(['457138••••••4471', '4571384471'])('knows the brand of the saved card %s', (card) => {
  expect(newHelper().detectBrand(card)).toBe('VISA');
});

describe('a card', () => {
  // In the order of `encryptData`'s parameters, so that `place` picks the one to spoil.
  const right: string[] = ['4111111111111111', 'Đorđe O’Nil-Žikić', '10', '2026', '123'];

  // Month 9 is October here. One hour before November a card for 10/2026 still passes, while one
  // for 9/2026 has ended. Only `Date` is faked, so real timers keep running.
  beforeEach(() => vi.useFakeTimers({ now: new Date(2026, 9, 31, 23), toFake: ['Date'] }));
  afterEach(() => void vi.useRealTimers());

  it.each<[string, number, string]>([
    ['PAN_INVALID', 0, '4111111111111112'],
    ['CARD_HOLDER_NAME_INVALID', 1, ' '],
    ['EXPIRY_INVALID', 2, '13'],
    ['EXPIRY_INVALID', 2, '9'],
    ['CVV_INVALID', 4, '12'],
    // All data is right, and only the provider's script is missing.
    ['Not loaded', 4, '1234'],
  ])('is refused with %s when part %i is "%s"', async (fault, place, value) => {
    // `with` returns a copy, so `right` stays intact for the next case.
    const [pan, holder, month, year, cvv] = right.with(place, value);
    await expect(newHelper().encryptData(pan, holder, month, year, cvv, '1')).rejects.toThrow(
      fault,
    );
  });
});
