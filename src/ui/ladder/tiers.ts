/*
 * Maps each rank tier to a badge tone and icon. `satisfies` turns a missing tier into a type
 * error, while `as const` keeps the literal values.
 */
import type { RankTier } from "@/domain/vocabulary";
import type { Tone } from "@/ui/foundations/tones";
import type { IconName } from "@/ui/icons/Icon";

export const TIER_LOOKS = {
  bronze: { tone: "neutral", icon: "medal" },
  silver: { tone: "info", icon: "medal" },
  gold: { tone: "reward", icon: "trophy" },
  diamond: { tone: "success", icon: "sparkles" },
  master: { tone: "special", icon: "crownHost" },
  legend: { tone: "danger", icon: "crownHost" },
} as const satisfies Record<RankTier, { tone: Tone; icon: IconName }>;
