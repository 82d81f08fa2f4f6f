/** An own copy of a record that came as JSON. `structuredClone` takes several times as long. */
export function copyRecord<T>(record: T): T {
  if (Array.isArray(record)) return record.map(copyRecord) as T;
  if (typeof record !== 'object' || record === null) return record;
  const copy = { ...record };
  for (const name in copy) {
    if (typeof copy[name] === 'object') copy[name] = copyRecord(copy[name]);
  }
  return copy;
}
