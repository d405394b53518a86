import type { Mission } from "@/season/missionTypes";
import type { ArtworkKey } from "@/ui/artwork/artworkTable";

interface KindLook {
  daily: ArtworkKey;
  weekly?: ArtworkKey;
  /** Text next to the progress bar; the default is "progress". */
  caption?: "gamesLeft" | "winsLeft";
}

const PLAYED: KindLook = {
  daily: "missionPlay",
  weekly: "missionMarathon",
  caption: "gamesLeft",
};
const WON: KindLook = { daily: "missionWin", weekly: "missionMedals", caption: "winsLeft" };

const KINDS: Readonly<Record<string, KindLook>> = {
  play_game: PLAYED,
  play_matches: PLAYED,
  win_game: WON,
  win_matches: WON,
  win_streak: { daily: "missionStreak", caption: "winsLeft" },
  comeback: { daily: "missionComeback" },
  reach_camp: { daily: "missionSummit" },
};

/** Newer servers can send unknown kinds. */
const OTHER: KindLook = { daily: "missionReward" };

const lookOf = (kind: string) => (Object.hasOwn(KINDS, kind) && KINDS[kind]) || OTHER;

export function missionArtwork({ kind, period }: Pick<Mission, "kind" | "period">): ArtworkKey {
  const { daily, weekly = daily } = lookOf(kind);
  return period === "weekly" ? weekly : daily;
}

/** Returns the text key for the progress; `count` is the remaining number. */
export function captionKey({ kind, complete, armed }: Mission): string {
  if (complete) return "economy.mission.ready";
  if (kind === "comeback" && armed) return "economy.mission.nextWin";
  return `economy.mission.${lookOf(kind).caption ?? "progress"}`;
}

/** Returns the text key of a rule that the title doesn't mention. */
export function ruleKey({ kind, complete, armed }: Mission): string | null {
  if (complete) return null;
  if (kind === "win_streak") return "economy.mission.rule.win_streak";
  if (kind !== "comeback") return null;
  return `economy.mission.rule.${armed ? "comebackArmed" : "comeback"}`;
}
