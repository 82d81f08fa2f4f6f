import { isAdult } from './birthday';
import { readJmbg } from './jmbg';

it.each([
  { number: '0101990710006', read: '1990-1-1 M' },
  { number: '3112005505000', read: '2005-12-31 F' },
  { number: '0101899710006', read: '2899-1-1 M' },
  { number: '3201', read: 'incorrect' },
  { number: '0113', read: 'incorrect' },
  { number: '0012', read: 'incorrect' },
  { number: '0100', read: 'incorrect' },
  { number: '0', read: null },
  { number: '010199071000', read: null },
  { number: '01019907100061', read: null },
])('$number says $read', ({ number, read }) => {
  const said = readJmbg(number);
  if (!said || said === 'incorrect') return expect(said).toBe(read);
  const { year, month, day } = said.birthday;
  expect(`${year}-${month}-${day} ${said.gender}`).toBe(read);
});

it.each([
  { name: 'on the eighteenth birthday', born: { year: 2008, month: 12, day: 27 }, adult: true },
  { name: 'the day before it', born: { year: 2008, month: 12, day: 28 }, adult: false },
  { name: 'a month before it', born: { year: 2009, month: 1, day: 1 }, adult: false },
  { name: 'unborn', born: { year: 2899, month: 1, day: 1 }, adult: false },
])('$name a player may register: $adult', ({ born, adult }) => {
  expect(isAdult(born, new Date(2026, 11, 27))).toBe(adult);
});
