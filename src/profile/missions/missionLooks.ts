import type { Mission } from "@/season/missionTypes";
import type { ArtworkKey } from "@/ui/artwork/artworkTable";

interface KindLook {
  daily: ArtworkKey;
  weekly?: ArtworkKey;
  /** What is told beside the bar while the mission goes on; else that this is progress. */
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

/** Newer servers may send other kinds. */
const OTHER: KindLook = { daily: "missionReward" };

const lookOf = (kind: string) => (Object.hasOwn(KINDS, kind) && KINDS[kind]) || OTHER;

export function missionArtwork({ kind, period }: Pick<Mission, "kind" | "period">): ArtworkKey {
  const { daily, weekly = daily } = lookOf(kind);
  return period === "weekly" ? weekly : daily;
}

/** The text key of how far the mission is; `count` is what is left to do. */
export function captionKey({ kind, complete, armed }: Mission): string {
  if (complete) return "economy.mission.ready";
  if (kind === "comeback" && armed) return "economy.mission.nextWin";
  return `economy.mission.${lookOf(kind).caption ?? "progress"}`;
}

/** The text key of a rule that the title doesn't tell. */
export function ruleKey({ kind, complete, armed }: Mission): string | null {
  if (complete) return null;
  if (kind === "win_streak") return "economy.mission.rule.win_streak";
  if (kind !== "comeback") return null;
  return `economy.mission.rule.${armed ? "comebackArmed" : "comeback"}`;
}
