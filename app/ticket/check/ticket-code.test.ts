import { FormControl } from '@angular/forms';
import { isInFrame } from './scan/scan-frame';
import { expressCodeRules, ticketCodeRules, ticketPinRules } from './ticket-code';

describe('ticket checks', () => {
  it.each([
    { rules: ticketCodeRules, good: ['48-2207-115', 'a'.repeat(20), ` ${'a'.repeat(20)} `] },
    { rules: ticketPinRules, good: ['0042', '0042 '] },
    { rules: expressCodeRules, good: ['E', 'EXPRESS-1', ' E '] },
  ])('take $good', ({ rules, good }) => {
    for (const text of good) expect(new FormControl(text, rules).valid, text).toBe(true);
  });

  it.each([
    {
      rules: ticketCodeRules,
      bad: ['', ' 48-2207-1 ', 'a'.repeat(21), '48 2207 1153', '48_2207_1153'],
    },
    { rules: ticketPinRules, bad: ['', '123', '12345', '12a4'] },
    { rules: expressCodeRules, bad: ['', ' ', 'A B', 'A_B', 'Š1'] },
  ])('refuse $bad', ({ rules, bad }) => {
    for (const text of bad) expect(new FormControl(text, rules).valid, text).toBe(false);
  });

  it.each([
    { name: 'inside', left: 210, isTaken: true },
    { name: 'over the edge', left: 190, isTaken: false },
  ])('take a scanned code that lies $name', ({ left, isTaken }) => {
    const frame = { left: 100, top: 100, right: 300, bottom: 300 };
    const corners: [number, number][] = [
      [left, 210],
      [500, 210],
      [500, 590],
      [left, 590],
    ];
    expect(isInFrame({ displayValue: 'T1', cornerPoints: corners }, frame, 2)).toBe(isTaken);
  });
});
