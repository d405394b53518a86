interface NetworkInformation {
  saveData?: boolean;
  effectiveType?: string;
}

const SLOW_TYPES = ["slow-2g", "2g"];

/** False where fetching ahead would cost the player more than it gives: saving data, or a slow line. */
export function hasGoodConnection(): boolean {
  return !savesData() && !SLOW_TYPES.includes(connection()?.effectiveType ?? "");
}

/** The player asked the browser to fetch no more than is needed. */
export function savesData(): boolean {
  return connection()?.saveData === true;
}

/** By what the browser says of its line; where it says nothing, by how long the entry page took to come. */
export function hasSlowLine(): boolean {
  const type = connection()?.effectiveType;
  return type ? type !== "4g" : globalThis.document?.documentElement.dataset.line === "slow";
}

function connection(): NetworkInformation | undefined {
  return (globalThis.navigator as { connection?: NetworkInformation } | undefined)?.connection;
}
