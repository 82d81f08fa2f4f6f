const letters = '\\p{Script=Latin}\\p{M}';
const between = " '’\\-";

/**
 * Names of people and cities: the letters of all Latin alphabets, and between them spaces, hyphens and apostrophes.
 * Spaces around a name do no harm. Whoever takes it drops them.
 */
export const namePattern = new RegExp(`^\\s*[${letters}]+([${between}]+[${letters}]+)*\\s*$`, 'u');

/** What does not belong into a name, for fields that drop it while the player types. */
export const noNameSigns = new RegExp(`[^${letters}${between}]`, 'gu');
