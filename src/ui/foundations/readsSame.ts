/**
 * Comparison for `memo` with plain data as props: compares by content. Functions must be identical.
 */
export function readsSame<Props extends object>(before: Props, next: Props): boolean {
  const names = Object.keys(next) as (keyof Props)[];
  return (
    names.length === Object.keys(before).length &&
    names.every((name) => {
      const [one, other] = [before[name], next[name]];
      const isData = typeof one !== "function" && typeof other !== "function";
      return Object.is(one, other) || (isData && JSON.stringify(one) === JSON.stringify(other));
    })
  );
}
