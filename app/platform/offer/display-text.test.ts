import { fillSpecifiers, fillTemplate, hasSpecifiers } from './display-text';

const fill = (template: string | undefined, value: string | null | undefined) =>
  fillTemplate(template, value, 'Partizan', 'A$&B %s', 'Superliga');

it.each([
  { template: 'Više od %s', value: '2.5', text: 'Više od 2.5' },
  { template: '%s1 ili %s2', value: 'X/2', text: 'X ili 2' },
  { template: 'Gol do {minute}. minuta', value: 'half=1|minute=15', text: 'Gol do 15. minuta' },
  { template: '$h (%s) - $a, $l', value: '-1', text: 'Partizan (-1) - A$&B %s, Superliga' },
  { template: 'Hendikep %s', value: '1', text: 'Hendikep 1' },
  { template: undefined, value: '2.5', text: '' },
])('"$template" with $value reads "$text"', ({ template, value, text }) => {
  expect(fill(template, value)).toBe(text);
});

it.each([undefined, null, '', 'NULL', '1=1', ' '])('the place of %j disappears', (none) => {
  expect(fill('Hendikep (%s) ishod', none)).toBe('Hendikep ishod');
  expect(fill('Ukupno %s golova {minute}', none)).toBe('Ukupno golova');
  expect(hasSpecifiers(none)).toBe(false);
});

it('keeps the words around a specifier only on the match page', () => {
  const specifiers = (long: boolean) =>
    fillSpecifiers('do {minute}. minuta', 'minute=15', '', '', '', long);

  expect(specifiers(true)).toBe('do 15. minuta');
  expect(specifiers(false)).toBe('15.');
});
