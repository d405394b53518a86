/*
 * Ties each season endpoint to the function that reads its response, so that components get typed
 * data without knowing the paths. Single records go through `useSeasonResource`, boards that can
 * grow through `useExpandableSeasonResource`, and the lists of earlier seasons through
 * `useCursorList`.
 */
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

export const useCurrentSeason = (): SeasonResourceState<CurrentSeason> =>
  useSeasonResource("/seasons/current", readCurrentSeason);

export const useAscentBoard = (enabled = true): ExpandableState<AscentBoard> =>
  useExpandableSeasonResource("/seasons/current/ascent", readAscentBoard, enabled);

/**
 * While no game is chosen, the path is null rather than the hook being skipped, because React
 * needs the same hooks to run on every render.
 */
export const useSeasonLadder = (
  gameId: string | null,
  enabled = true,
): ExpandableState<LadderBoard> =>
  useExpandableSeasonResource(
    gameId === null ? null : `/seasons/current/ladders/${pathSegment(gameId)}`,
    readLadderBoard,
    enabled,
  );

/**
 * Works for both lists of earlier seasons, because their entries each carry a `season`.
 */
const seasonKey = ({ season }: { season: Season }) => season.key;

/** The signed-in player's results in earlier seasons. */
export const useSeasonResults = (): CursorListState<SeasonResults> =>
  useCursorList("/seasons/results", readSeasonResults, true, seasonKey);

/** The best players of all earlier seasons. */
export const useSeasonHall = (): CursorListState<CursorPage<HallSeason>> =>
  useCursorList("/seasons/hall", readSeasonHall, false, seasonKey);

export const useAllianceBoard = (): SeasonResourceState<AllianceBoard> =>
  useSeasonResource("/seasons/current/alliances", readAllianceBoard);

/**
 * Unlike the ladder's game id, the alliance id can't be null here, so a caller has to know the
 * alliance before it renders this hook.
 */
export const useAllianceAscent = (allianceId: string): SeasonResourceState<AllianceAscent> =>
  useSeasonResource(`/alliances/${pathSegment(allianceId)}/ascent`, readAllianceAscent);
