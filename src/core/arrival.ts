import { sessionToken } from "./session/sessionToken";

/** How a page was opened. */
export interface Arrival {
  pathname: string;
  search: string;
  /** The page that led here. */
  referrer: string;
  signedIn: boolean;
}

const { location, document } = globalThis;

/** Kept for those who count it later: the address bar is tidied as soon as the application begins. */
export const arrival: Arrival = {
  pathname: location?.pathname ?? "/",
  search: location?.search ?? "",
  referrer: document?.referrer ?? "",
  signedIn: sessionToken.get() !== null,
};

export const CLICK_ID = /^((g|fb|y|tt|tw)clid|msclkid)$/;
const CAMPAIGN = /^(utm_(source|medium|campaign|term|content|id)|by)$/;

/** The query of an address without what says who sent it; the rest stays as it was written. */
export function withoutSender(search: string): string {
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
