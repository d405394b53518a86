import { type CursorListState, type CursorPage, useCursorList } from "@/account/useCursorList";
import { pathSegment } from "@/core/requests/pathSegment";
import type { Season } from "@/domain/standing";
import type {
  AllianceAscent,
  AllianceBoard,
  AscentBoard,
  CurrentSeason,
  HallSeason,
  LadderBoard,
  SeasonResult,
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

const seasonKey = ({ season }: { season: Season }) => season.key;

/** How the player's own seasons ended, page by page. */
export const useSeasonResults = (): CursorListState<SeasonResults> =>
  useCursorList<SeasonResult, SeasonResults>("/seasons/results", true, seasonKey);

/** All seasons that have ended, page by page. */
export const useSeasonHall = (): CursorListState<CursorPage<HallSeason>> =>
  useCursorList<HallSeason>("/seasons/hall", false, seasonKey);

export const useAllianceBoard = (): SeasonResourceState<AllianceBoard> =>
  useSeasonResource("/seasons/current/alliances");

/** How high an alliance stands, and who counts for it. */
export const useAllianceAscent = (allianceId: string): SeasonResourceState<AllianceAscent> =>
  useSeasonResource(`/alliances/${pathSegment(allianceId)}/ascent`);
