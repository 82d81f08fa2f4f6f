const others = /[^a-zčćšđž ]/gi;
const plainLetters: Record<string, string> = {
  ...{ č: 'c', ć: 'c', š: 's', đ: 'dj', ž: 'z' },
  ...{ Č: 'C', Ć: 'C', Š: 'S', Đ: 'Dj', Ž: 'Z' },
};

/** Names on cards consist of letters and spaces. */
export const onlyLetters = (text: string): string => text.replace(others, '');

/** The name as the provider reads it, without marks on its letters. */
export const withoutMarks = (name: string): string =>
  name.replace(/[čćšđž]/gi, (letter) => plainLetters[letter]);
