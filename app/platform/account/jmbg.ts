import type { Birthday } from './birthday.ts';
import type { Gender } from './user-form.ts';

/** Countries whose personal number is a JMBG. */
const countries = ['RS', 'BA', 'ME', 'MK'];

export const hasJmbg = (country: string): boolean => countries.includes(country);

/**
 * What a JMBG, the personal number of Serbia and its neighbours, tells about its owner: the birthday as DDMMYYY,
 * and after the region a number that is above 499 for women. "incorrect" as soon as the digits so far are no
 * day or month, null while the number is not complete.
 */
export function readJmbg(
  number: string,
): { birthday: Birthday; gender: Gender } | 'incorrect' | null {
  const [day, month, lastOfYear] = [number.slice(0, 2), number.slice(2, 4), number.slice(4, 7)];
  if (day === '00' || month === '00' || Number(day) > 31 || Number(month) > 12) return 'incorrect';
  if (number.length !== 13) return null;
  const year = Number(lastOfYear) + (Number(lastOfYear) >= 900 ? 1000 : 2000);
  return {
    birthday: { year, month: Number(month), day: Number(day) },
    gender: Number(number.slice(9, 12)) > 499 ? 'F' : 'M',
  };
}
