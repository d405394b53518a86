/** Time limit for loading a table or a part of it. */
export const LOAD_LIMIT_MS = 30_000;

/** Settles like `promise`, or rejects with `complaint` after `ms`. */
export function withinTime<T>(promise: Promise<T>, ms: number, complaint: string): Promise<T> {
  let timer: ReturnType<typeof setTimeout>;
  const limit = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(new Error(complaint)), ms);
  });
  return Promise.race([promise, limit]).finally(() => clearTimeout(timer));
}

/** `what` names the missing part in the error message. */
export function withLoadTimeout<T>(
  promise: Promise<T>,
  what: string,
  ms = LOAD_LIMIT_MS,
): Promise<T> {
  return withinTime(promise, ms, `${what} did not load within ${ms}ms`);
}
