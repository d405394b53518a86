interface NetworkInformation {
  saveData?: boolean;
  effectiveType?: string;
}

const SLOW_TYPES = ["slow-2g", "2g"];

/** False where fetching ahead would cost the player more than it gives: saving data, or a slow line. */
export function hasGoodConnection(): boolean {
  const browser = globalThis.navigator as { connection?: NetworkInformation } | undefined;
  const connection = browser?.connection;
  if (!connection) return true;
  return !connection.saveData && !SLOW_TYPES.includes(connection.effectiveType ?? "");
}
