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

/** The browser has found the line slow; where it tells nothing, it counts as quick. */
export function hasSlowLine(): boolean {
  return (connection()?.effectiveType ?? "4g") !== "4g";
}

function connection(): NetworkInformation | undefined {
  return (globalThis.navigator as { connection?: NetworkInformation } | undefined)?.connection;
}
