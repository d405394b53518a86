import { isRecord } from "@/core/isRecord";
import { readStoredJson } from "@/core/storage";

/** How a visitor first came to us, as far as the address of that visit said it. */
export interface FirstTouch {
  /** Epoch milliseconds. */
  at: number;
  entry: (typeof ENTRIES)[number];
  utmSource?: string;
  utmMedium?: string;
  utmCampaign?: string;
  clickId?: string;
  referrerHost?: string;
}

const FIRST_TOUCH_KEY = "tarnivo.first-touch.v1";
const ENTRIES = ["home", "invite", "game", "other"] as const;
const TEXTS = ["utmSource", "utmMedium", "utmCampaign", "clickId", "referrerHost"] as const;
const MOST_CHARACTERS = 100;
const KEPT_MS = 30 * 86_400_000;
const CLOCK_SLACK_MS = 60_000;

/** The first visit of the last 30 days; null when none is known. */
export function readFirstTouch(now = Date.now()): FirstTouch | null {
  const stored = readStoredJson<unknown>(FIRST_TOUCH_KEY, null);
  if (!isRecord(stored)) return null;
  const entry = ENTRIES.find((known) => known === stored.entry);
  const at = Number(stored.at);
  if (stored.v !== 1 || !entry || !(at > now - KEPT_MS && at <= now + CLOCK_SLACK_MS)) return null;
  const texts = TEXTS.map((name) => [name, stored[name]] as const).filter(
    ([, text]) => typeof text === "string" && text !== "" && text.length <= MOST_CHARACTERS,
  );
  return { at, entry, ...Object.fromEntries(texts) };
}
