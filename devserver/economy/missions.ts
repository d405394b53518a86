/*
 * Tracks progress on daily and weekly missions and pays their rewards. A match goes through
 * `advanceMissions`, which runs the step of each goal's kind and stores the new record;
 * `claimMission` later pays out a completed one. Records are kept per day or week, so a new span
 * starts from zero while completed missions of past spans stay claimable. All of this works on the
 * player's `Belongings`, with times in epoch seconds.
 */
import { gameCatalog } from "../../src/catalog/games";
import type { RewardMission } from "../../src/match/online/receipts/rewardRecords";
import type {
  Mission,
  MissionAward,
  MissionPeriod,
  MissionReward,
} from "../../src/season/missionTypes";
import type { Account } from "../accounts";
import { hasRules } from "../matches/matches";
import { dayAt, startOfDay, startOfWeek, weekAt } from "../season/calendar";
import type { Belongings, MissionRecord } from "./belongings";
import { GOALS, type Goal } from "./goals";
import { allowanceLeft, refuseEconomy } from "./ledger";
import { lend } from "./wardrobe";

/** What missions need to know about a match. */
export interface MissionResult {
  gameId: string;
  isWon: boolean;
  isLost: boolean;
  /** The player has reached a new camp or the summit. */
  isHigher: boolean;
  endedAt: number;
}

type Step = (record: MissionRecord, result: MissionResult) => Partial<MissionRecord>;

const countIf =
  (isMet: (result: MissionResult) => boolean): Step =>
  ({ progress }, result) => ({ progress: progress + (isMet(result) ? 1 : 0) });

/**
 * How a match changes the progress of each kind of mission. Kinds with `_game` only get matches of
 * their game.
 */
const KINDS = {
  play_game: countIf(() => true),
  play_matches: countIf(() => true),
  win_game: countIf(({ isWon }) => isWon),
  win_matches: countIf(({ isWon }) => isWon),
  // Anything but a win resets the streak, but only until the mission is complete:
  // `advanceMissions` skips it from then on.
  win_streak: ({ progress }, { isWon }) => ({ progress: isWon ? progress + 1 : 0 }),
  // Looks at `armed` as it was before this match. A loss sets it and leaves progress at 0; the
  // next win finds it set and raises progress to 1.
  comeback: ({ armed, progress }, { isWon, isLost }) => ({
    armed: armed || isLost,
    progress: armed && isWon ? 1 : progress,
  }),
  reach_camp: countIf(({ isHigher }) => isHigher),
} satisfies Record<Goal["kind"], Step>;

const SPANS = {
  daily: { at: dayAt, startOf: startOfDay },
  weekly: { at: weekAt, startOf: startOfWeek },
} satisfies Record<MissionPeriod, object>;

const PAGE = 6;

/** Games that missions can ask for; the game changes with each day or week. */
const GAMES = gameCatalog
  .filter(({ id, modes }) => modes.includes("quick") && hasRules(id))
  .map(({ id }) => id);

/**
 * The first page has the current missions and unclaimed rewards of past ones, newest first; later
 * pages only have rewards.
 */
export function missionsAnswer({ missions }: Belongings, now: number, after: string | null) {
  // A map keeps the order of insertion, so reversing it puts the newest first.
  const waiting = [...missions.values()].reverse().filter((record) => isOver(record, now));
  // The cursor is searched before claimed rewards are filtered out, so it still marks its place if
  // that reward was claimed in the meantime. An unknown cursor gives -1 + 1 = 0, the start of the
  // list.
  const from = after === null ? 0 : waiting.findIndex((record) => idOf(record) === after) + 1;
  const rest = waiting.slice(from).filter((record) => isComplete(record) && !record.claimed);
  const page = rest.slice(0, PAGE);
  const running = after === null ? GOALS.map((goal) => recordOf(missions, goal, now)) : [];
  return {
    missions: [...page, ...running].map((record) => missionAnswer(record, now)),
    pendingNextCursor: rest.length > PAGE ? idOf(page.at(-1)!) : null,
  };
}

/** Updates the missions after a match; returns those that have progressed. */
export function advanceMissions({ missions }: Belongings, result: MissionResult): RewardMission[] {
  return GOALS.flatMap((goal): RewardMission[] => {
    const before = recordOf(missions, goal, result.endedAt);
    const gameId = gameOf(before);
    // Complete missions stay as they are, so later matches can't undo them or report them again.
    if (isComplete(before) || (gameId !== null && gameId !== result.gameId)) return [];
    const after = { ...before, ...KINDS[goal.kind](before, result) };
    // Stored even if progress has not risen, because a loss may have armed the mission or reset a
    // streak.
    missions.set(idOf(after), after);
    if (after.progress <= before.progress) return [];
    const { titleKey, period, target, id } = missionAnswer(after, result.endedAt);
    const counts = { before: before.progress, after: after.progress, target };
    return [{ id, titleKey, gameId, period, ...counts, completed: isComplete(after) }];
  });
}

/** Pays a mission's reward. Refuses if it has been claimed before. */
export function claimMission(account: Account, id: string, now: number): MissionAward {
  const { missions, ledger, wardrobe } = account.belongings;
  const record = missions.get(id);
  if (!record || !isComplete(record)) refuseEconomy("mission_incomplete");
  if (record.claimed) refuseEconomy("mission_already_claimed");
  const { gem, xp, loan } = rewardOf(record.goal);
  // Checked before anything changes, so a refused reward can be claimed in a later week. Rewards
  // without gems pass even when nothing is left of the allowance.
  if (gem > allowanceLeft(ledger, now)) refuseEconomy("weekly_cap_reached");
  // Nothing is awaited between the checks and this line, so a simultaneous second claim finds the
  // mark and is refused.
  record.claimed = true;
  if (gem > 0) ledger.push({ gems: gem, reason: "mission_reward", of: id, at: now });
  account.standing.xp += xp;
  return { gem, xp, loan: loan && lend(wardrobe, loan.item, now + loan.hours * 3600) };
}

function missionAnswer(record: MissionRecord, now: number): Mission {
  const { goal, span, progress, claimed, armed } = record;
  const { period, kind, target } = goal;
  const deferred = isOver(record, now);
  const gameId = gameOf(record);
  // A span ends where the next one starts; the factor turns seconds into the milliseconds that
  // `Date` takes.
  const end = SPANS[period].startOf(span + 1) * 1000;
  return {
    id: idOf(record),
    period,
    kind,
    target,
    progress,
    claimed,
    armed,
    deferred,
    gameId,
    complete: isComplete(record),
    resetsAt: deferred ? null : new Date(end).toISOString(),
    titleKey: `economy.mission.${kind}`,
    destination: { gameId },
    reward: rewardOf(goal),
  };
}

function recordOf(missions: Belongings["missions"], goal: Goal, now: number): MissionRecord {
  const span = SPANS[goal.period].at(now);
  const fresh = { goal, span, progress: 0, armed: false, claimed: false };
  // A fresh record is not stored here, so merely listing missions leaves no entries behind.
  return missions.get(idOf(fresh)) ?? fresh;
}

function gameOf({ goal, span }: MissionRecord): string | null {
  // The game rotates with the span: with five games, day 12 gets index 12 % 5 = 2.
  return goal.kind.endsWith("_game") ? GAMES[span % GAMES.length]! : null;
}

/**
 * The span is part of the id, so each day or week has its own record and an old id never refers to
 * a current mission.
 */
const idOf = ({ goal, span }: MissionRecord) => `${goal.period}-${span}-${goal.kind}`;
const isComplete = ({ goal, progress }: MissionRecord) => progress >= goal.target;
const isOver = ({ goal, span }: MissionRecord, now: number) => span < SPANS[goal.period].at(now);
const rewardOf = ({ reward }: Goal): MissionReward => ({ gem: 0, xp: 0, loan: null, ...reward });
