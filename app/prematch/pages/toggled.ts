/** A copy of the set without the value if it had it, and with it otherwise. */
export function toggled<T>(set: ReadonlySet<T>, value: T): ReadonlySet<T> {
  const copy = new Set(set);
  return copy.delete(value) ? copy : copy.add(value);
}
