/** The longest that a table, or a part of it, may take to load. */
export const LOAD_LIMIT_MS = 30_000;

/** Settles as the promise does, or fails with the complaint when that takes too long. */
export function withinTime<T>(promise: Promise<T>, ms: number, complaint: string): Promise<T> {
  let timer: ReturnType<typeof setTimeout>;
  const limit = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(new Error(complaint)), ms);
  });
  return Promise.race([promise, limit]).finally(() => clearTimeout(timer));
}

/** `what` names the missing thing in the complaint. */
export function withLoadTimeout<T>(
  promise: Promise<T>,
  what: string,
  ms = LOAD_LIMIT_MS,
): Promise<T> {
  return withinTime(promise, ms, `${what} did not load within ${ms}ms`);
}
