import { pathSegment } from "@/core/requests/pathSegment";
import type { AscentBoard, CurrentSeason, LadderBoard } from "./seasonRecords";
import {
  type ExpandableState,
  type SeasonResourceState,
  useExpandableSeasonResource,
  useSeasonResource,
} from "./useSeasonResource";

/** The season that runs, with how far the player has come in it. */
export const useCurrentSeason = (): SeasonResourceState<CurrentSeason> =>
  useSeasonResource("/seasons/current");

/** The mountain with all who climb it. */
export const useAscentBoard = (enabled = true): ExpandableState<AscentBoard> =>
  useExpandableSeasonResource("/seasons/current/ascent", enabled);

/** The best players of a game. */
export const useSeasonLadder = (
  gameId: string | null,
  enabled = true,
): ExpandableState<LadderBoard> =>
  useExpandableSeasonResource(
    gameId === null ? null : `/seasons/current/ladders/${pathSegment(gameId)}`,
    enabled,
  );
