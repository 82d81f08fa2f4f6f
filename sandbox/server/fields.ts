import { Refusal } from './api.ts';

/** The names that the record of a request has. When nobody knows the record, all names are possible. */
type FieldOf<Body> = [keyof NonNullable<Body>] extends [never]
  ? string
  : keyof NonNullable<Body> & string;

/** The request's body as a record; anything else is refused. */
export function record(value: unknown): Record<string, unknown> {
  if (typeof value !== 'object' || value === null || Array.isArray(value)) {
    throw new Refusal(400, 'A JSON object is needed');
  }
  return value as Record<string, unknown>;
}

export function text<Body>(body: Body, name: FieldOf<Body>, longest = 200): string {
  const value = record(body)[name];
  if (typeof value !== 'string' || value.length > longest) {
    throw new Refusal(400, `"${name}" must be a text of at most ${longest} characters`);
  }
  return value;
}

export function number<Body>(body: Body, name: FieldOf<Body>): number {
  const value = record(body)[name];
  if (typeof value !== 'number' || !Number.isFinite(value)) {
    throw new Refusal(400, `"${name}" must be a number`);
  }
  return value;
}

export function flag<Body>(body: Body, name: FieldOf<Body>): boolean {
  const value = record(body)[name];
  if (typeof value !== 'boolean') throw new Refusal(400, `"${name}" must be true or false`);
  return value;
}

export function list<Body>(body: Body, name: FieldOf<Body>): unknown[] {
  const value = record(body)[name];
  if (!Array.isArray(value)) throw new Refusal(400, `"${name}" must be a list`);
  return value;
}

/** The field read by one of the functions above, or undefined when it is missing or null. */
export function optional<T, Body>(
  read: (body: unknown, name: string) => T,
  body: Body,
  name: FieldOf<Body>,
): T | undefined {
  return record(body)[name] === undefined || record(body)[name] === null
    ? undefined
    : read(body, name);
}

/** A whole number from 1 on that the query of an address has, or undefined when there is anything else. */
export function countIn(query: URLSearchParams, name: string): number | undefined {
  const count = Number(query.get(name));
  return Number.isSafeInteger(count) && count > 0 ? count : undefined;
}
