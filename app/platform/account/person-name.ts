const letters = '\\p{Script=Latin}\\p{M}';
const between = " '’\\-";

/**
 * Names of people: the letters of all Latin alphabets, and between them spaces, hyphens and apostrophes. Spaces
 * around a name do no harm. Whoever takes it drops them.
 */
export const namePattern = lettersWith(between);

/** Names of cities may also contain a full stop: "St. Gallen". */
export const cityPattern = lettersWith(`${between}.`);

/** A street begins with a letter or a digit. */
export const streetBeginning = new RegExp(`^\\s*[${letters}\\d]`, 'u');

/** "12", "12/3", "5a", "bb". */
export const streetNumberPattern = new RegExp(`^\\s*[${letters}\\d][${letters}\\d /\\-]*$`, 'u');

/**
 * Signs and digits that do not belong into a name, for fields that drop them while the player types. Letters of other
 * alphabets stay, and the pattern refuses them: without them it would be another name.
 */
export const noNameSigns = new RegExp(`[^\\p{L}\\p{M}${between}]`, 'gu');

function lettersWith(signs: string): RegExp {
  return new RegExp(`^\\s*[${letters}]+([${signs}]+[${letters}]+)*\\s*$`, 'u');
}
