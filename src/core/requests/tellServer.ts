import { isBrowserOffline } from "../connection/connectivityContext";
import { sessionToken } from "../session/sessionToken";
import { apiRequest } from "./request";

/**
 * Tells what a signed-in player has seen or begun. Answers whether it was sent; how that ends is
 * nobody's concern.
 */
export function tellServer(path: string, body: unknown): boolean {
  if (isBrowserOffline() || document.hidden || sessionToken.get() === null) return false;
  void apiRequest(path, { body });
  return true;
}
