import { type CursorListState, type CursorPage, useCursorList } from "@/account/useCursorList";
import { pathSegment } from "@/core/requests/pathSegment";
import type { Season } from "@/domain/standing";
import {
  readAllianceAscent,
  readAllianceBoard,
  readAscentBoard,
  readCurrentSeason,
  readLadderBoard,
  readSeasonHall,
  readSeasonResults,
} from "./readSeasons";
import type {
  AllianceAscent,
  AllianceBoard,
  AscentBoard,
  CurrentSeason,
  HallSeason,
  LadderBoard,
  SeasonResults,
} from "./seasonRecords";
import {
  type ExpandableState,
  type SeasonResourceState,
  useExpandableSeasonResource,
  useSeasonResource,
} from "./useSeasonResource";

/** The season that runs, with how far the player has come in it. */
export const useCurrentSeason = (): SeasonResourceState<CurrentSeason> =>
  useSeasonResource("/seasons/current", readCurrentSeason);

/** The mountain with all who climb it. */
export const useAscentBoard = (enabled = true): ExpandableState<AscentBoard> =>
  useExpandableSeasonResource("/seasons/current/ascent", readAscentBoard, enabled);

/** The best players of a game. */
export const useSeasonLadder = (
  gameId: string | null,
  enabled = true,
): ExpandableState<LadderBoard> =>
  useExpandableSeasonResource(
    gameId === null ? null : `/seasons/current/ladders/${pathSegment(gameId)}`,
    readLadderBoard,
    enabled,
  );

const seasonKey = ({ season }: { season: Season }) => season.key;

/** How the player's own seasons ended, page by page. */
export const useSeasonResults = (): CursorListState<SeasonResults> =>
  useCursorList("/seasons/results", readSeasonResults, true, seasonKey);

/** All seasons that have ended, page by page. */
export const useSeasonHall = (): CursorListState<CursorPage<HallSeason>> =>
  useCursorList("/seasons/hall", readSeasonHall, false, seasonKey);

export const useAllianceBoard = (): SeasonResourceState<AllianceBoard> =>
  useSeasonResource("/seasons/current/alliances", readAllianceBoard);

/** How high an alliance stands, and who counts for it. */
export const useAllianceAscent = (allianceId: string): SeasonResourceState<AllianceAscent> =>
  useSeasonResource(`/alliances/${pathSegment(allianceId)}/ascent`, readAllianceAscent);
