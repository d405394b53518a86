/*
 * Builds the readers that turn server answers about seasons, leaderboards, results and alliances
 * into typed records. Small field readers made with `or` replace an unusable value with a default,
 * so one bad field doesn't cost the whole row. The board readers combine them with `itemsOf`,
 * which leaves out items that can't be read. Sets of fields such as `CLIMBER_FIELDS` are spread
 * into several readers, so a change to one affects every record built from it.
 */
import type { CursorPage } from "@/account/useCursorList";
import { type Check, fields, isFlag, isNumber, isText, listOf, oneOf } from "@/core/checks";
import { isRecord } from "@/core/isRecord";
import {
  itemsOf,
  lenientReader,
  or,
  type Reader,
  recordReader,
  strictReader,
  valuesOf,
} from "@/core/reading";
import { SUMMARY_FIELDS } from "@/domain/alliances";
import { PLAYER_FIELDS } from "@/domain/people";
import { HONOR_FIELDS, readHonor, readMountain, readSeason, readStanding } from "@/domain/standing";
import { RANK_TIERS } from "@/domain/vocabulary";
import type {
  AllianceAscent,
  AllianceBoard,
  AllianceEntry,
  AscentBoard,
  AscentEntry,
  ClimbBand,
  ClimbGuide,
  CurrentSeason,
  HallFinisher,
  HallSeason,
  LadderBoard,
  SeasonResults,
} from "./seasonRecords";

const amount = or(isNumber, 0);
const flag = or(isFlag, false);
/**
 * Null instead of 0, so that a missing rank can be told from a number.
 */
const rank = or(isNumber, null);

/**
 * This is a check of the whole guide, without defaults for single fields. One missing or mistyped
 * number makes `readCurrentSeason` return null for `guide`.
 */
const isGuide: Check<ClimbGuide> = fields({
  strengthPivot: isNumber,
  bands: listOf<ClimbBand>(fields({ floorCm: isNumber, winCm: isNumber, lossRate: isNumber })),
  breath: fields({ floor: isNumber, winCost: isNumber, drawCost: isNumber }),
  pair: fields({ fullMeetings: isNumber, factors: listOf(isNumber) }),
  arrowLossRate: isNumber,
  lastArcherPlace: isNumber,
  minHonorClimbers: isNumber,
  alliance: fields({ top: isNumber, tenureHours: isNumber }),
});

export const readCurrentSeason = lenientReader<CurrentSeason>({
  season: readSeason,
  standing: readStanding,
  mountain: readMountain,
  guide: or(isGuide, null),
  breaths: valuesOf(or(isNumber, null)),
});

const CLIMBER_FIELDS = {
  player: lenientReader(PLAYER_FIELDS),
  altitudeCm: amount,
  camp: amount,
  summit: flag,
};

const readClimber = recordReader<AscentEntry>({ ...CLIMBER_FIELDS, rank, arrowCm: amount });
const readClimbers = itemsOf(readClimber);

export const readAscentBoard = lenientReader<AscentBoard>({
  season: readSeason,
  mountain: readMountain,
  entries: readClimbers,
  neighbours: readClimbers,
  friends: readClimbers,
  own: readClimber,
  hasMore: flag,
});

/**
 * Here a missing `rank` becomes 0, whereas `readClimber` gives null.
 */
const RATED_FIELDS = { player: lenientReader(PLAYER_FIELDS), rank: amount, points: amount };

/**
 * The entries have a `tier`, which becomes null if it isn't in `RANK_TIERS`. `own` is read without
 * one.
 */
export const readLadderBoard = lenientReader<LadderBoard>({
  season: readSeason,
  gameId: or(isText, ""),
  entries: itemsOf(recordReader({ ...RATED_FIELDS, tier: or(oneOf(...RANK_TIERS), null) })),
  own: recordReader(RATED_FIELDS),
  hasMore: flag,
});

/**
 * An empty text becomes null too, so callers have a single value to test for a missing cursor.
 */
const readCursor = (cursor: unknown) => or(isText, null)(cursor) || null;

/**
 * An entry must have a record as its `season`. Missing amounts, such as `wins`, become 0 and don't
 * cost the entry.
 */
export const readSeasonResults = lenientReader<SeasonResults>({
  entries: itemsOf(
    strictReader(
      { season: isRecord },
      {
        ...HONOR_FIELDS,
        altitudeCm: amount,
        arrowCm: amount,
        peakCm: amount,
        place: amount,
        results: amount,
        wins: amount,
      },
    ),
  ),
  nextCursor: readCursor,
  settling: readSeason,
});

/**
 * Takes just the `season` reader from `HONOR_FIELDS`, so seasons are read here as they are in the
 * results. A finisher whose `honor` is null keeps its row.
 */
export const readSeasonHall = lenientReader<CursorPage<HallSeason>>({
  entries: itemsOf(
    strictReader(
      { season: isRecord },
      {
        season: HONOR_FIELDS.season,
        finishers: itemsOf(
          recordReader<HallFinisher>({
            ...CLIMBER_FIELDS,
            place: amount,
            honor: readHonor,
            arrowCm: amount,
          }),
        ),
      },
    ),
  ),
  nextCursor: readCursor,
});

/**
 * Shared by the entries of the board and by `own`. The result is null if `alliance` isn't a
 * record.
 */
const readAllianceEntry: Reader<AllianceEntry | null> = strictReader(
  { alliance: isRecord },
  { alliance: lenientReader(SUMMARY_FIELDS), rank, altitudeCm: amount },
);

export const readAllianceBoard = lenientReader<AllianceBoard>({
  season: readSeason,
  entries: itemsOf(readAllianceEntry),
  own: readAllianceEntry,
});

/**
 * `countsFrom` stays null if it is missing, while the amounts become 0.
 */
export const readAllianceAscent = lenientReader<AllianceAscent>({
  season: readSeason,
  top: amount,
  altitudeCm: amount,
  rank,
  members: itemsOf(recordReader(CLIMBER_FIELDS)),
  own: recordReader({ counted: flag, countsFrom: or(isNumber, null), altitudeCm: amount }),
});
