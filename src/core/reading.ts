import { type Check, type Checked, fields } from "./checks";
import { isRecord } from "./isRecord";

/*
 * Readers for the server's answers. A damaged save is refused as a whole (`checks.ts`), but a damaged
 * field of an answer only gets a default. The result has exactly the fields of the table.
 *
 *     const readOffer = strictReader({ id: isText }, {
 *       title: or(isText, ""),
 *       loan: recordReader({ hours: or(isNumber, 0) }),
 *       items: itemsOf(readItem),
 *     });
 */
export type Reader<Value> = (value: unknown) => Value;

type Checks = Readonly<Record<string, Check<unknown>>>;
type Readers<Of> = { [Name in keyof Of]-?: Reader<Of[Name]> };

type Sound<Of> = { [Name in keyof Of]: Checked<Of[Name]> };

/** Returns the value if it passes the check, else `otherwise`. */
export function or<Value, const Otherwise>(
  check: Check<Value>,
  otherwise: Otherwise,
): Reader<Value | Otherwise> {
  return (value) => (check(value) ? value : otherwise);
}

/** Returns null if the value isn't a record. */
export function recordReader<Of extends object>(table: Readers<Of>): Reader<Of | null> {
  const read = lenientReader(table);
  return (value) => (isRecord(value) ? read(value) : null);
}

/** Returns null if a field of `needed` is missing or invalid. */
export function strictReader<Needed extends Checks, Of extends object>(
  needed: Needed,
  table: Readers<Of>,
): Reader<(Omit<Sound<Needed>, keyof Of> & NoInfer<Of>) | null> {
  const isWhole = fields(needed);
  const asItIs = valuesOf(() => (value: unknown) => value)(needed);
  const read = lenientReader({ ...asItIs, ...table } as Readers<
    Omit<Sound<Needed>, keyof Of> & Of
  >);
  return (value) => (isWhole(value) ? read(value) : null);
}

/** Never returns null: if the value isn't a record, all fields get their defaults. */
export function lenientReader<Of extends object>(table: Readers<Of>): Reader<Of> {
  return (value) => {
    const found = fieldsOf(value);
    const taken = Object.entries<Reader<unknown>>(table).map(([name, read]): unknown[] => [
      name,
      read(found[name]),
    ]);
    return Object.fromEntries(taken);
  };
}

/** Reads each item of a list and drops those that read as null. */
export function itemsOf<Item>(read: Reader<Item | null>): Reader<Item[]> {
  return (value) =>
    Array.isArray(value) ? value.map((item) => read(item)).filter((item) => item !== null) : [];
}

/** Like `itemsOf`, for the values of a record with arbitrary keys. */
export function valuesOf<Item>(read: Reader<Item | null>): Reader<Record<string, Item>> {
  return (value) => {
    const values = Object.entries(fieldsOf(value)).map(([key, each]) => [key, read(each)] as const);
    return Object.fromEntries(values.filter((entry): entry is [string, Item] => entry[1] !== null));
  };
}

/** Returns an empty record if the value isn't a record. */
export function fieldsOf(value: unknown): Readonly<Record<string, unknown>> {
  return isRecord(value) ? value : {};
}
