import { fields, matching } from "@/core/checks";

/** Sent by the window that returns from Google to the page that started the sign-in. */
export interface GoogleReturn {
  ticket: string;
  proof: string;
}

/** Channel between the returning window and the other tabs. */
export const GOOGLE_RETURN_CHANNEL = "tarnivo-google-return";

const RETURN_PATH = "/auth/google-return";
const TICKET = /^[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}$/i;
const PROOF = /^[0-9a-f]{64}$/;

/** Parses the URL that Google redirects to. Returns null for other URLs. */
export function parseGoogleReturnUrl(address: string, origin: string): GoogleReturn | null {
  try {
    const url = new URL(address);
    if (url.origin !== origin || url.pathname !== RETURN_PATH || url.search) return null;
    return parseGoogleReturn(Object.fromEntries(new URLSearchParams(url.hash.slice(1))));
  } catch {
    return null;
  }
}

export function parseGoogleReturn(value: unknown): GoogleReturn | null {
  return isReturn(value) ? { ticket: value.ticket, proof: value.proof } : null;
}

const isReturn = fields({ ticket: matching(TICKET), proof: matching(PROOF) });
