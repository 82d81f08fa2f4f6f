/** A day of the calendar. `month` is 1 to 12. */
export interface Birthday {
  year: number;
  month: number;
  day: number;
}

const adultAge = 18;

/** No player was born before. */
const earliestYear = 1900;

/** Whether the calendar has this day, and a player can be born on it. */
export const isRealDay = ({ year, month, day }: Birthday): boolean => {
  const date = new Date(year, month - 1, day);
  const isInCalendar =
    date.getFullYear() === year && date.getMonth() === month - 1 && date.getDate() === day;
  return isInCalendar && year >= earliestYear;
};

/** Players may register from their eighteenth birthday on. */
export function isAdult({ year, month, day }: Birthday, today: Date): boolean {
  const months = today.getMonth() + 1 - month;
  const isBeforeBirthday = months < 0 || (months === 0 && today.getDate() < day);
  return today.getFullYear() - year - (isBeforeBirthday ? 1 : 0) >= adultAge;
}
