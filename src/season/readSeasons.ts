import type { CursorPage } from "@/account/useCursorList";
import { type Check, fields, isFlag, isNumber, isText, listOf, oneOf } from "@/core/checks";
import { isRecord } from "@/core/isRecord";
import { filling, itemsOf, or, type Reader, reading, requiring, valuesOf } from "@/core/reading";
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
const rank = or(isNumber, null);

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

export const readCurrentSeason = filling<CurrentSeason>({
  season: readSeason,
  standing: readStanding,
  mountain: readMountain,
  guide: or(isGuide, null),
  breaths: valuesOf(or(isNumber, null)),
});

const CLIMBER_FIELDS = {
  player: filling(PLAYER_FIELDS),
  altitudeCm: amount,
  camp: amount,
  summit: flag,
};

const readClimber = reading<AscentEntry>({ ...CLIMBER_FIELDS, rank, arrowCm: amount });
const readClimbers = itemsOf(readClimber);

export const readAscentBoard = filling<AscentBoard>({
  season: readSeason,
  mountain: readMountain,
  entries: readClimbers,
  neighbours: readClimbers,
  friends: readClimbers,
  own: readClimber,
  hasMore: flag,
});

const RATED_FIELDS = { player: filling(PLAYER_FIELDS), rank: amount, points: amount };

export const readLadderBoard = filling<LadderBoard>({
  season: readSeason,
  gameId: or(isText, ""),
  entries: itemsOf(reading({ ...RATED_FIELDS, tier: or(oneOf(...RANK_TIERS), null) })),
  own: reading(RATED_FIELDS),
  hasMore: flag,
});

const readCursor = (cursor: unknown) => or(isText, null)(cursor) || null;

export const readSeasonResults = filling<SeasonResults>({
  entries: itemsOf(
    requiring(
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

export const readSeasonHall = filling<CursorPage<HallSeason>>({
  entries: itemsOf(
    requiring(
      { season: isRecord },
      {
        season: HONOR_FIELDS.season,
        finishers: itemsOf(
          reading<HallFinisher>({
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

const readAllianceEntry: Reader<AllianceEntry | null> = requiring(
  { alliance: isRecord },
  { alliance: filling(SUMMARY_FIELDS), rank, altitudeCm: amount },
);

export const readAllianceBoard = filling<AllianceBoard>({
  season: readSeason,
  entries: itemsOf(readAllianceEntry),
  own: readAllianceEntry,
});

export const readAllianceAscent = filling<AllianceAscent>({
  season: readSeason,
  top: amount,
  altitudeCm: amount,
  rank,
  members: itemsOf(reading(CLIMBER_FIELDS)),
  own: reading({ counted: flag, countsFrom: or(isNumber, null), altitudeCm: amount }),
});
