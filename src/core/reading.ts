import { type Check, type Checked, fields } from "./checks";
import { isRecord } from "./isRecord";

/*
 * A save is sound or it is not: see `checks.ts`. Of a server's answer, what is missing or garbled costs
 * only its own place: its table says of each field what else stands there, and what comes out has exactly
 * these fields.
 *
 *     const readOffer = requiring({ id: isText }, {
 *       title: or(isText, ""),
 *       loan: reading({ hours: or(isNumber, 0) }),
 *       items: itemsOf(readItem),
 *     });
 */
export type Reader<Value> = (value: unknown) => Value;

type Checks = Readonly<Record<string, Check<unknown>>>;
type Readers<Of> = { [Name in keyof Of]-?: Reader<Of[Name]> };

type Sound<Of> = { [Name in keyof Of]: Checked<Of[Name]> };

/** The value itself if it passes. */
export function or<Value, const Otherwise>(
  check: Check<Value>,
  otherwise: Otherwise,
): Reader<Value | Otherwise> {
  return (value) => (check(value) ? value : otherwise);
}

/** A record; null for anything else. */
export function reading<Of extends object>(table: Readers<Of>): Reader<Of | null> {
  const read = filling(table);
  return (value) => (isRecord(value) ? read(value) : null);
}

/** A record that is nothing without the fields of the first table: then null. */
export function requiring<Needed extends Checks, Of extends object>(
  needed: Needed,
  table: Readers<Of>,
): Reader<(Omit<Sound<Needed>, keyof Of> & NoInfer<Of>) | null> {
  const isWhole = fields(needed);
  const asItIs = valuesOf(() => (value: unknown) => value)(needed);
  const read = filling({ ...asItIs, ...table } as Readers<Omit<Sound<Needed>, keyof Of> & Of>);
  return (value) => (isWhole(value) ? read(value) : null);
}

/** A record also where there is none: then all its fields are missing. */
export function filling<Of extends object>(table: Readers<Of>): Reader<Of> {
  return (value) => {
    const found = fieldsOf(value);
    const taken = Object.entries<Reader<unknown>>(table).map(([name, read]): unknown[] => [
      name,
      read(found[name]),
    ]);
    return Object.fromEntries(taken);
  };
}

/** What is read of a list's items, without those that read as null. */
export function itemsOf<Item>(read: Reader<Item | null>): Reader<Item[]> {
  return (value) =>
    Array.isArray(value) ? value.map((item) => read(item)).filter((item) => item !== null) : [];
}

/** The same of a record with any keys. */
export function valuesOf<Item>(read: Reader<Item | null>): Reader<Record<string, Item>> {
  return (value) => {
    const values = Object.entries(fieldsOf(value)).map(([key, each]) => [key, read(each)] as const);
    return Object.fromEntries(values.filter((entry): entry is [string, Item] => entry[1] !== null));
  };
}

/** Its fields; none where it is no record. */
export function fieldsOf(value: unknown): Readonly<Record<string, unknown>> {
  return isRecord(value) ? value : {};
}
