/** A copy of the set, with the value removed if it was there, and added if not. */
export function toggled<T>(set: ReadonlySet<T>, value: T): ReadonlySet<T> {
  const copy = new Set(set);
  return copy.delete(value) ? copy : copy.add(value);
}
