import { useRouteParams } from "@/navigation/router";

/**
 * The player whom the address names. People pass codes on in capitals, but the server and its events
 * write them small, and they are compared letter by letter.
 */
export function useRoutePlayer(): string {
  return (useRouteParams().publicId ?? "").toLowerCase();
}
