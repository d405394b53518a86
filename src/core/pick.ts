/** A copy of the record without the fields that `table` doesn't have, such as a save may bring along. */
export function pick<Of extends object>(record: Of, table: object): Of {
  const known = Object.entries(record).filter(([name]) => Object.hasOwn(table, name));
  return Object.fromEntries(known) as Of;
}
