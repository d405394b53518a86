interface NetworkInformation {
  saveData?: boolean;
  effectiveType?: string;
}

const SLOW_TYPES = ["slow-2g", "2g"];

/** False if prefetching isn't worth it: data saver is on, or the connection is slow. */
export function hasGoodConnection(): boolean {
  return !savesData() && !SLOW_TYPES.includes(connection()?.effectiveType ?? "");
}

export function savesData(): boolean {
  return connection()?.saveData === true;
}

/** Uses the browser's estimate, or, if it has none, the load time of the entry page. */
export function hasSlowConnection(): boolean {
  const type = connection()?.effectiveType;
  return type ? type !== "4g" : globalThis.document?.documentElement.dataset.line === "slow";
}

function connection(): NetworkInformation | undefined {
  return (globalThis.navigator as { connection?: NetworkInformation } | undefined)?.connection;
}
