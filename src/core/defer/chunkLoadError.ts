/** How the browsers say that a part of the application could not be fetched. */
const MESSAGES =
  /failed to fetch dynamically imported module|error loading dynamically imported module|importing a module script failed|unable to preload css|is not a valid javascript mime type/i;

/** Such a part will not come by trying again on the same page: the build may have been replaced. */
export function isChunkLoadError(error: unknown): boolean {
  return MESSAGES.test(error instanceof Error ? error.message : String(error));
}
