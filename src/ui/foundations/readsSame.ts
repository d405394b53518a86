/**
 * For `memo`, where the props are plain data: what reads the same is not drawn again. Functions are the
 * same only when they are one.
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
