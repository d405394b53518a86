import { useRouteParams } from "@/navigation/router";

/** The player in the URL. Codes are often shared in capitals, but the server uses lower case. */
export function useRoutePlayer(): string {
  return (useRouteParams().publicId ?? "").toLowerCase();
}
