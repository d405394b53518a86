import { isRecord } from "./isRecord";

/*
 * Whether a value from outside is what it should be: a save, a state that arrives, a stored record. The
 * table of its fields says so, and its type follows from the table, so nothing is cast:
 *
 *     const isRun = fields({
 *       phase: oneOf("ready", "running", "over"),
 *       lives: whole(0, 3),
 *       dice: listOf(whole(1, 6), 2),
 *       bestTime: nullOr(between(0, MOST_SECONDS)),
 *     });
 *
 *     if (!isRun(saved)) return null;
 *     return saved.phase;
 *
 * Every function `(value: unknown) => value is …` is such a check: `isCount` and `isRecord`, or a game's
 * own `isCardCode`. What several fields must agree in is told by `where`, or by plain code after the table.
 */
export type Check<Value> = (value: unknown) => value is Value;

/** The type of what passes. */
export type Checked<Of> = Of extends Check<infer Value> ? Value : never;

const MOST_IN_DATE = 40;

/** `[Value, Value]` for a length of 2, and a list where the length is known only later. */
type Repeated<Value, Length extends number, List extends Value[] = []> = number extends Length
  ? Value[]
  : List["length"] extends Length
    ? List
    : Repeated<Value, Length, [...List, Value]>;

type Table = Readonly<Record<string, Check<unknown>>>;
type Fields<Of extends Table> = { -readonly [Name in keyof Of]: Checked<Of[Name]> };

/** For a field that is looked at later. */
export function isAnything(_value: unknown): _value is unknown {
  return true;
}

export function isNumber(value: unknown): value is number {
  return Number.isFinite(value);
}

/** Any number within these bounds, themselves included. */
export function between(least: number, most: number): Check<number> {
  return (value): value is number => isNumber(value) && value >= least && value <= most;
}

/** Any whole number, also below 0. */
export function isWhole(value: unknown): value is number {
  return Number.isSafeInteger(value);
}

/** A whole number; from 0 on unless told otherwise. */
export function whole(least = 0, most = Number.MAX_SAFE_INTEGER): Check<number> {
  return (value): value is number => isWhole(value) && between(least, most)(value);
}

export function oneOf<const Values extends readonly unknown[]>(
  ...values: Values
): Check<Values[number]> {
  return (value): value is Values[number] => values.includes(value);
}

/** What passes one of these checks. */
export function either<Checks extends readonly Check<unknown>[]>(
  ...checks: Checks
): Check<Checked<Checks[number]>> {
  return (value): value is Checked<Checks[number]> => checks.some((check) => check(value));
}

export function isFlag(value: unknown): value is boolean {
  return typeof value === "boolean";
}

export function isText(value: unknown): value is string {
  return typeof value === "string";
}

/** A text of this form. */
export function matching(form: RegExp): Check<string> {
  return (value): value is string => isText(value) && form.test(value);
}

/** A date as servers write it, which `Date.parse` reads. */
export function isDateText(value: unknown): value is string {
  return isText(value) && value.length <= MOST_IN_DATE && isNumber(Date.parse(value));
}

export function nullOr<Value>(check: Check<Value>): Check<Value | null> {
  return (value) => value === null || check(value);
}

/** For a field that may be missing, as in saves from before there was one. */
export function maybe<Value>(check: Check<Value>): Check<Value | undefined> {
  return (value) => value === undefined || check(value);
}

/** A list of any length; `listOf(isCard, 4)` has four, `listOf(isCard, 0, 4)` at most four. */
export function listOf<Value>(check: Check<Value>): Check<Value[]>;
export function listOf<Value, const Length extends number>(
  check: Check<Value>,
  length: Length,
): Check<Repeated<Value, Length>>;
export function listOf<Value>(check: Check<Value>, least: number, most: number): Check<Value[]>;
export function listOf<Value>(
  check: Check<Value>,
  least?: number,
  most = least ?? Infinity,
): Check<Value[]> {
  return (value): value is Value[] =>
    Array.isArray(value) &&
    value.length >= (least ?? 0) &&
    value.length <= most &&
    value.every(check);
}

/** A record with these fields. It may have others too: `exactly` refuses those. */
export function fields<Of extends Table>(table: Of): Check<Fields<Of>> {
  return (value): value is Fields<Of> =>
    isRecord(value) && Object.keys(table).every((name) => table[name]!(value[name]));
}

/** A record with these fields and no other. */
export function exactly<Of extends Table>(table: Of): Check<Fields<Of>> {
  const hasFields = fields(table);
  return (value): value is Fields<Of> =>
    hasFields(value) && Object.keys(value).every((name) => Object.hasOwn(table, name));
}

/** A record with a value for each of these keys and no other: `recordOf(players, whole())`. */
export function recordOf<Key extends string | number, Value>(
  keys: readonly Key[],
  check: Check<Value>,
): Check<Record<Key, Value>> {
  const isExact = exactly(Object.fromEntries(keys.map((key) => [key, check])));
  return (value): value is Record<Key, Value> => isExact(value);
}

/** A record with any keys. */
export function entriesOf<Value>(check: Check<Value>): Check<Record<string, Value>> {
  return (value): value is Record<string, Value> =>
    isRecord(value) && Object.values(value).every(check);
}

/** What passes the check and fits as well: `where(listOf(isCard), allDiffer)`. */
export function where<Value>(check: Check<Value>, fits: (value: Value) => boolean): Check<Value> {
  return (value): value is Value => check(value) && fits(value);
}

/** Whether no value stands in the list twice; for `where`. */
export function allDiffer(values: readonly unknown[]): boolean {
  return new Set(values).size === values.length;
}
