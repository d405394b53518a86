import { isRecord } from "./isRecord";

/*
 * Type guards for data from outside, such as saves, received states and stored records. The data's
 * type is derived from the table of fields:
 *
 *     const isRun = fields({
 *       phase: oneOf("ready", "running", "over"),
 *       lives: integer(0, 3),
 *       dice: listOf(integer(1, 6), 2),
 *       bestTime: nullOr(between(0, MAX_SECONDS)),
 *     });
 *
 *     if (!isRun(saved)) return null;
 *     return saved.phase;
 *
 * Every type guard `(value: unknown) => value is …` can be used as a check. Conditions on several
 * fields go into `where`, or into plain code after the check.
 */
export type Check<Value> = (value: unknown) => value is Value;

export type Checked<Of> = Of extends Check<infer Value> ? Value : never;

const MAX_IN_DATE = 40;

/** A tuple if the length is a literal, else a list. */
type Repeated<Value, Length extends number, List extends Value[] = []> = number extends Length
  ? Value[]
  : List["length"] extends Length
    ? List
    : Repeated<Value, Length, [...List, Value]>;

type Table = Readonly<Record<string, Check<unknown>>>;
type Fields<Of extends Table> = { -readonly [Name in keyof Of]: Checked<Of[Name]> };

/** For a field that is validated later. */
export function isAnything(_value: unknown): _value is unknown {
  return true;
}

export function isNumber(value: unknown): value is number {
  return Number.isFinite(value);
}

/** Both bounds are included. */
export function between(least: number, most: number): Check<number> {
  return (value): value is number => isNumber(value) && value >= least && value <= most;
}

/** Also accepts negative numbers. */
export function isInteger(value: unknown): value is number {
  return Number.isSafeInteger(value);
}

/** Accepts whole numbers within these bounds, which are included. */
export function integer(least = 0, most = Number.MAX_SAFE_INTEGER): Check<number> {
  return (value): value is number => isInteger(value) && between(least, most)(value);
}

export function oneOf<const Values extends readonly unknown[]>(
  ...values: Values
): Check<Values[number]> {
  return (value): value is Values[number] => values.includes(value);
}

/** Accepts a value that passes at least one of the checks. */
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

export function matching(form: RegExp): Check<string> {
  return (value): value is string => isText(value) && form.test(value);
}

/** Accepts date strings that `Date.parse` understands. */
export function isDateText(value: unknown): value is string {
  return isText(value) && value.length <= MAX_IN_DATE && isNumber(Date.parse(value));
}

export function nullOr<Value>(check: Check<Value>): Check<Value | null> {
  return (value) => value === null || check(value);
}

/** For a field that may be missing, for example in older saves. */
export function optional<Value>(check: Check<Value>): Check<Value | undefined> {
  return (value) => value === undefined || check(value);
}

/**
 * Accepts lists of any length; `listOf(isCard, 4)` needs exactly four items, `listOf(isCard, 0, 4)`
 * at most four.
 */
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

/** Accepts records with these fields. Other fields are allowed; `exactly` refuses them. */
export function fields<Of extends Table>(table: Of): Check<Fields<Of>> {
  return (value): value is Fields<Of> =>
    isRecord(value) && Object.keys(table).every((name) => table[name]!(value[name]));
}

/** Like `fields`, but refuses other fields. */
export function exactly<Of extends Table>(table: Of): Check<Fields<Of>> {
  const hasFields = fields(table);
  return (value): value is Fields<Of> =>
    hasFields(value) && Object.keys(value).every((name) => Object.hasOwn(table, name));
}

/** Accepts records with exactly these keys: `recordOf(players, integer())`. */
export function recordOf<Key extends string | number, Value>(
  keys: readonly Key[],
  check: Check<Value>,
): Check<Record<Key, Value>> {
  const isExact = exactly(Object.fromEntries(keys.map((key) => [key, check])));
  return (value): value is Record<Key, Value> => isExact(value);
}

/** Accepts records with arbitrary keys. */
export function entriesOf<Value>(check: Check<Value>): Check<Record<string, Value>> {
  return (value): value is Record<string, Value> =>
    isRecord(value) && Object.values(value).every(check);
}

/** Adds a condition to a check: `where(listOf(isCard), allDiffer)`. */
export function where<Value>(check: Check<Value>, fits: (value: Value) => boolean): Check<Value> {
  return (value): value is Value => check(value) && fits(value);
}

export function allDiffer(values: readonly unknown[]): boolean {
  return new Set(values).size === values.length;
}
