import { useEffect, useState } from "react";
import { systemClock } from "@/core/clock";
import { foldDigits } from "@/core/numbers";
import { type AllianceTagVerdict, allianceApi } from "./allianceApi";

export const TAG_LENGTH = { least: 4, most: 10 };
const QUIET_MS = 300;

/**
 * Returns the valid characters of a text: Latin letters in lower case, and digits from any script.
 */
export function normalizeTag(text: string): string {
  return foldDigits(text)
    .toLowerCase()
    .replace(/[^a-z0-9]/g, "")
    .slice(0, TAG_LENGTH.most);
}

/** `idle`: nothing to report. */
export type TagAvailability =
  | { state: "idle" | "checking" | "available" }
  | { state: "unavailable"; reason: NonNullable<AllianceTagVerdict["reason"]> };

/**
 * Checks the availability of a tag when typing pauses. The alliance's current tag needs no check.
 */
export function useTagAvailability(tag: string, currentTag: string): TagAvailability {
  const [verdict, setVerdict] = useState<{ tag: string; of: TagAvailability }>();
  const isOwn = tag === "" || tag === currentTag;
  const isShort = tag.length < TAG_LENGTH.least;

  useEffect(() => {
    if (isOwn || isShort) return;
    let isOver = false;
    const cancel = systemClock.after(QUIET_MS, async () => {
      const { ok, data } = await allianceApi.tagAvailable(tag);
      if (!isOver) setVerdict({ tag, of: readVerdict(ok ? data : null) });
    });
    return () => {
      isOver = true;
      cancel();
    };
  }, [tag, isOwn, isShort]);

  if (isOwn) return { state: "idle" };
  if (isShort) return { state: "unavailable", reason: "too_short" };
  return verdict?.tag === tag ? verdict.of : { state: "checking" };
}

/** Without an answer, the tag is checked when it is saved. */
function readVerdict(answer: AllianceTagVerdict | null): TagAvailability {
  if (!answer) return { state: "idle" };
  if (answer.available) return { state: "available" };
  return { state: "unavailable", reason: answer.reason ?? "invalid" };
}
