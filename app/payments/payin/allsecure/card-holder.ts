import { noNameSigns } from '../../../platform/account/person-name';

/** Letters that are more than another letter with a mark. */
const plainLetters: Record<string, string> = {
  đ: 'dj',
  Đ: 'Dj',
  ß: 'ss',
  æ: 'ae',
  Æ: 'Ae',
  œ: 'oe',
  Œ: 'Oe',
  ł: 'l',
  Ł: 'L',
  ø: 'o',
  Ø: 'O',
  ı: 'i',
  '’': "'",
};

/** The text without signs and digits that cannot stand in a name. */
export const onlyNameSigns = (text: string): string => text.replace(noNameSigns, '');

/** The name as the provider reads it, without marks on its letters. */
export const withoutMarks = (name: string): string =>
  name
    .normalize('NFD')
    .replace(/\p{M}/gu, '')
    .replace(/./gu, (sign) => plainLetters[sign] ?? sign);
