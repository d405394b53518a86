/** The browsers' messages for a failed dynamic import. */
const MESSAGES =
  /failed to fetch dynamically imported module|error loading dynamically imported module|importing a module script failed|unable to preload css|is not a valid javascript mime type/i;

/** Retrying on the same page may not help: the file may be gone after a new deployment. */
export function isChunkLoadError(error: unknown): boolean {
  return MESSAGES.test(error instanceof Error ? error.message : String(error));
}
