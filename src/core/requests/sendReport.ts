import { isBrowserOffline } from "../connection/connectivityContext";
import { sessionToken } from "../session/sessionToken";
import { apiRequest } from "./request";

/**
 * Sends a report of the signed-in player without waiting for the response. Returns false if it
 * wasn't sent.
 */
export function sendReport(path: string, body: unknown): boolean {
  if (isBrowserOffline() || document.hidden || sessionToken.get() === null) return false;
  void apiRequest(path, { body });
  return true;
}
