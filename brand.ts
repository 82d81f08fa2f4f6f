/**
 * Name and colours of the operator. After a change, `npm run brand` carries them into the files that cannot read
 * them here; the build does so by itself. See docs/brand.md.
 */
export const brandName = 'SorvanQwel';

/** Begins the names of the operator's own bonus and jackpot. */
export const shortBrandName = 'Sorvan';

/** Written with six digits. */
export const brandColors = {
  /** Header, main button and the odds on the ticket, with white text. */
  dark: '#0c3a00',
  /** Marks and buttons on the header, and what the other colour is for in the dark theme. */
  bright: '#a4ed5d',
};
