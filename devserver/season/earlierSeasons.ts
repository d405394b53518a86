/*
 * Gives players fixed strengths and activities, pairs them in games that have a quick mode, and
 * settles two-seat matches month by month, oldest first. The standings of the bots are changed in
 * place, and the seasons that are over are ended only after the last match.
 */
import { gameCatalog } from "../../src/catalog/games";
import { openRandomStream, type RulesRandom } from "../../src/runtime/random";
import { nowSeconds } from "../clock";
import { createQueueBots, type QueueBot } from "../matches/queueBots";
import { XP } from "../matches/rewards";
import type { Platform } from "../routeGroup";
import { type SeasonTimes, seasonAt } from "./calendar";
import { createSeasons } from "./seasons";
import { type PlayedSeat, settleMatch } from "./settle";

const SEASONS = 15;
/** Number of players per game. */
const PLAYERS_PER_GAME = 22;
/**
 * Matches per season. The current one gets as many even on its first day, so that rankings are
 * never empty.
 */
const MATCHES = 2400;
const DRAWS_PERCENT = 6;

const GAMES = gameCatalog.filter(({ modes }) => modes.includes("quick")).map(({ id }) => id);

/**
 * Simulates matches between the queue's bots over the past months, so that every ranking has
 * entries. The results are the same at each start of the server.
 */
export function playEarlierSeasons(platform: Platform): void {
  const seasons = platform.part(createSeasons);
  // Every draw comes from this one stream, so an added or reordered call shifts the draws after
  // it.
  const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [15, 40, 3, 7] });
  const players = platform.part(createQueueBots).all.map((bot, index) => ({
    bot,
    strength: random.dice(3, 360).reduce((sum, die) => sum + die - 180, 0),
    /** How often the player plays. */
    activity: index % 8 === 0 ? 5 : 2 + (index % 2),
  }));
  const playersByGame = GAMES.map((gameId) => {
    const known = random.shuffled(players).slice(0, PLAYERS_PER_GAME);
    // Each player fills as many seats as its activity, so a uniform draw picks one with 5 two and
    // a half times as often as one with 2.
    return { gameId, seats: known.flatMap((player) => Array(player.activity).fill(player)) };
  });

  const months = latestSeasons(SEASONS + 1);
  // Must come before `review()`, which otherwise wouldn't look back to these months.
  seasons.beginAt(months[0]!.startsAt);
  for (const { startsAt, endsAt } of months) {
    // The running month stops at the present, so no match lies in the future.
    const length = Math.min(endsAt, nowSeconds()) - startsAt;
    for (let played = 0; played < MATCHES; played++) {
      const at = Math.floor(startsAt + (length * played) / MATCHES);
      playMatch(random, random.oneOf(playersByGame), at);
    }
  }
  seasons.review();
}

function latestSeasons(count: number): SeasonTimes[] {
  const list = [seasonAt(nowSeconds())];
  while (list.length < count) list.unshift(seasonAt(list[0]!.startsAt - 1));
  return list;
}

interface Known {
  bot: QueueBot;
  strength: number;
}

function playMatch(
  random: RulesRandom,
  { gameId, seats }: { gameId: string; seats: readonly Known[] },
  at: number,
): void {
  const one = random.oneOf(seats);
  const other = random.oneOf(seats.filter((player) => player !== one));
  // Percentage by the Elo formula: 400 points ahead gives 100 / (1 + 0.1), about 91, and equal
  // strength gives 50.
  const chance = 100 / (1 + 10 ** ((other.strength - one.strength) / 400));
  const isDraw = random.below(100) < DRAWS_PERCENT;
  const isWon = random.below(100) < chance;
  const seatOf = ({ bot }: Known, place: number): PlayedSeat => ({
    publicId: bot.publicId,
    standing: bot.standing,
    place,
    team: null,
    tookPart: true,
    deserted: false,
  });
  const played = [seatOf(one, isWon || isDraw ? 1 : 2), seatOf(other, !isWon || isDraw ? 1 : 2)];
  settleMatch({ gameId, startedAt: at, endedAt: at, seats: played });
  // `settleMatch` leaves `xp` alone, so it is added here.
  for (const { standing, place } of played) standing.xp += XP[isDraw ? 0.5 : place === 1 ? 1 : 0];
}
