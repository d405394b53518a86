/*
 * Derives every ranking on request from the standings of accounts and queue bots, and closes
 * months that are over. The only state kept here is the list of ended seasons and `endedUntil`,
 * the boundary up to which they have been ended. `review()` moves that boundary forward one season
 * at a time: `end` fixes the places, writes a result into each climber's standing, and notifies
 * accounts. Nothing here calls `review()`, so its caller decides when seasons end.
 */
import type { PlayerCard } from "../../src/domain/people";
import type { PlayerStanding, Season } from "../../src/domain/standing";
import type { Honor } from "../../src/domain/vocabulary";
import type { HallFinisher, HallSeason, SeasonResult } from "../../src/season/seasonRecords";
import { cardOf, createAccounts } from "../accounts";
import { nowSeconds } from "../clock";
import { createMatches, type Matches } from "../matches/matches";
import { createQueueBots } from "../matches/queueBots";
import { createNotifications } from "../notifications/notifications";
import type { Platform } from "../routeGroup";
import { DAY_S, type SeasonTimes, seasonAt } from "./calendar";
import { GUIDE } from "./mountain";
import {
  type Climb,
  climbOf,
  type GameRecord,
  isOnBoard,
  type Standing,
  stageOf,
  standingAnswer,
} from "./standing";

/** The seasons and their rankings. */
export interface Seasons {
  current(): Season;
  /** The last season, while its results are still open. */
  settling(): Season | null;
  /** Ended seasons, newest first. */
  hall(): HallSeason[];
  /** Climbers of the current season, the highest first. */
  climbers(): Ranked<Climb>[];
  /** Players ranked in a game this season, the best first. */
  ladder(gameId: string): Ranked<GameRecord>[];
  /** A player's standing as sent to clients. */
  standingOf(player: Player): PlayerStanding;
  /**
   * Declares that results from this time (epoch seconds) on will be added, so that their seasons
   * can be ended afterwards.
   */
  beginAt(seconds: number): void;
  /** Ends all seasons that are over. */
  review(): void;
}

/** An account, or a bot of the matchmaking queue. */
export interface Player {
  publicId: string;
  standing: Standing;
}

export interface Ranked<Record> extends Player {
  card: PlayerCard;
  place: number;
  record: Record;
}

type Finisher = Omit<HallFinisher, "player"> & { publicId: string };

/** Matches that started before the end of the season still count. */
const SETTLING_S = 3600;
const HALL_FINISHERS = 10;

export function createSeasons(platform: Platform): Seasons {
  const accounts = platform.part(createAccounts);
  const bots = platform.part(createQueueBots);
  const matches = platform.part(createMatches);
  const { notify } = platform.part(createNotifications);
  const ended: { season: Season; finishers: Finisher[] }[] = [];
  /** All seasons before this time (epoch seconds) have been ended. */
  let endedUntil = seasonAt(nowSeconds()).startsAt;

  const players = () => [
    ...[...accounts.byPublicId.values()].map((account) => ({
      publicId: account.publicId,
      standing: account.standing,
      // A function, so that cards are made just for players who end up in a list.
      card: () => cardOf(account),
    })),
    ...bots.all,
  ];

  // Anyone with a result in the season is listed, even at height 0. Places are consecutive, unlike
  // those in `ladder`.
  function climbersOf({ key }: Pick<SeasonTimes, "key">): Ranked<Climb>[] {
    return players()
      .map((player) => ({ ...player, record: climbOf(player.standing, key) }))
      .filter(({ record }) => record.results > 0)
      .sort((one, other) => higherFirst(one.record, other.record))
      .map((player, index) => ({ ...player, card: player.card(), place: index + 1 }));
  }

  function ladder(gameId: string): Ranked<GameRecord>[] {
    const listed = players()
      .flatMap((player) => {
        const record = player.standing.games.get(gameId);
        return record && isOnBoard(record) ? [{ ...player, record }] : [];
      })
      .sort((one, other) => other.record.skill.points - one.record.skill.points);
    // Compares rounded points: 1520.4, 1519.6 and 1500 get places 1, 1 and 3. The sort by exact
    // points keeps equal rounded values next to each other.
    const pointsAt = (index: number) => Math.round(listed[index]!.record.skill.points);
    return listed.map((player, index) => {
      // Equal points share a place.
      const first = listed.findIndex((_, other) => pointsAt(other) === pointsAt(index));
      return { ...player, card: player.card(), place: first + 1 };
    });
  }

  function end(times: SeasonTimes): void {
    const season = seasonOf(times, "settled");
    const climbers = climbersOf(times);
    const finishers = climbers.map((climber) => {
      const honor = honorFor(climber, climbers.length);
      // Put in front, so the newest comes first; this relies on seasons being ended in order.
      climber.standing.results.unshift(resultOf(season, climber, honor));
      const { place, publicId, record } = climber;
      const { altitudeCm, arrowCm } = record;
      return { place, publicId, honor, altitudeCm, arrowCm, ...stageOf(record) };
    });
    ended.unshift({ season, finishers: finishers.slice(0, HALL_FINISHERS) });
    for (const { publicId, honor, camp } of finishers) {
      const account = accounts.byPublicId.get(publicId);
      if (account) notify(account, "season.recognized", { seasonKey: season.key, honor, camp });
    }
  }

  function review(): void {
    for (;;) {
      const next = seasonAt(endedUntil);
      // Stops at the first season that can't end yet, so later ones wait for it and the order
      // holds. A season ending at T stays open until T + 3,600 seconds, and longer while one of
      // its rated matches is running.
      if (nowSeconds() < next.endsAt + SETTLING_S || isPlayed(matches, next)) return;
      end(next);
      // `endsAt` is exclusive, so it already belongs to the following season.
      endedUntil = next.endsAt;
    }
  }

  return {
    ladder,
    review,
    // Call it before `review()` and not for seasons already ended, which would be ended a second
    // time.
    beginAt(seconds) {
      endedUntil = seasonAt(seconds).startsAt;
    },
    hall() {
      const cards = new Map(players().map((player) => [player.publicId, player.card]));
      return ended.map(({ season, finishers }) => ({
        season,
        finishers: finishers.map(({ publicId, ...finisher }) => {
          // Every finisher must still be among the players, or this lookup fails.
          return { ...finisher, player: cards.get(publicId)!() };
        }),
      }));
    },
    current: () => seasonOf(seasonAt(nowSeconds()), "live"),
    settling() {
      // The oldest season not yet ended. If it is still in progress, it is the current one and
      // nothing is settling.
      const oldest = seasonAt(endedUntil);
      return nowSeconds() < oldest.endsAt ? null : seasonOf(oldest, "settling");
    },
    climbers: () => climbersOf(seasonAt(nowSeconds())),
    standingOf(player) {
      const placeIn = (list: readonly Ranked<unknown>[]) =>
        list.find(({ publicId }) => publicId === player.publicId)?.place ?? null;
      return standingAnswer(player.standing, {
        ascent: placeIn(climbersOf(seasonAt(nowSeconds()))),
        ladder: (gameId) => placeIn(ladder(gameId)),
      });
    },
  };
}

function seasonOf(
  { key, startsAt, endsAt }: SeasonTimes,
  recognitionState: Season["recognitionState"],
): Season {
  // A started day counts in full: 60 seconds left give 1. After the end it stays 0.
  const daysLeft = Math.max(0, Math.ceil((endsAt - nowSeconds()) / DAY_S));
  return { key, startsAt, endsAt, daysLeft, recognitionState };
}

/** At the same height, the one who reached it first ranks higher. */
function higherFirst(one: Climb, other: Climb): number {
  // Each `||` moves on when the difference is 0, so the arrow only decides between equal heights.
  return (
    other.altitudeCm - one.altitudeCm || other.arrowCm - one.arrowCm || one.since - other.since
  );
}

function honorFor({ record, place }: Ranked<Climb>, climbers: number): Honor | null {
  if (!stageOf(record).summit) return null;
  // With 19 climbers even the first gets `summiteer`. From 20 on, place 1 gets `arash`, places 2
  // to 10 `archer`, and the rest who reached the summit `summiteer`.
  if (climbers < GUIDE.minHonorClimbers || place > GUIDE.lastArcherPlace) return "summiteer";
  return place === 1 ? "arash" : "archer";
}

function resultOf(
  season: Season,
  { record, place }: Ranked<Climb>,
  honor: Honor | null,
): SeasonResult {
  const { altitudeCm, arrowCm, peakCm, results, wins } = record;
  return {
    season,
    honor,
    ...stageOf(record),
    altitudeCm,
    arrowCm,
    peakCm,
    place,
    results,
    wins,
  };
}

/** Whether a rated match of this season is still running. */
function isPlayed({ byId }: Matches, { endsAt }: SeasonTimes): boolean {
  // No check of the start is needed: seasons end in order, so an older running match has already
  // held back its own season.
  return [...byId.values()].some(
    ({ rated, referee, startedAt }) => rated && !referee.ended && startedAt < endsAt,
  );
}
