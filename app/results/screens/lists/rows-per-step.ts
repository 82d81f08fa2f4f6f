/** The number of rows that a list of the desktop adds when the player comes near its end. */
export const ROWS_PER_STEP = 50;
