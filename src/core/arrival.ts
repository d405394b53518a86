import { sessionToken } from "./session/sessionToken";

export interface Arrival {
  pathname: string;
  search: string;
  referrer: string;
  signedIn: boolean;
}

const { location, document } = globalThis;

/** Saved when the page loads, for analytics: the query is removed from the address soon after. */
export const arrival: Arrival = {
  pathname: location?.pathname ?? "/",
  search: location?.search ?? "",
  referrer: document?.referrer ?? "",
  signedIn: sessionToken.get() !== null,
};

export const CLICK_ID = /^((g|fb|y|tt|tw)clid|msclkid)$/;
const CAMPAIGN = /^(utm_(source|medium|campaign|term|content|id)|by)$/;

/** Removes campaign parameters and click ids from a query, and leaves the rest unchanged. */
export function withoutTracking(search: string): string {
  const rest = search
    .slice(1)
    .split("&")
    .filter((part) => {
      const name = part.split("=", 1)[0]!;
      return !CAMPAIGN.test(name) && !CLICK_ID.test(name);
    })
    .join("&");
  return rest && `?${rest}`;
}
