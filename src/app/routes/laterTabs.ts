import { withTexts } from "@/i18n/texts";

/* The screens of tabs that nobody begins with. A first visit does without the list of their files. */

export const loadAlliances = withTexts(
  () => import("@/social/alliance/landing/AllianceLandingPage"),
  "alliance",
);

export const loadRankings = withTexts(
  () => import("@/profile/rankings/LeaderboardsPage"),
  "leaderboard",
  "alliance",
  "damavand",
  "seasons",
  "events",
  "friends",
);
