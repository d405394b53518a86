/*
 * Keeps the list of events of one match and serves it in pages. `openHistory` must come first, as
 * it stores the position with which the first `recordAction` compares. Each later action replaces
 * that position, and all events pass through `write`, which numbers them, assigns their turn and
 * drops certain repeats. `readHistory` filters by seat only when reading.
 */
import type { DeviceProfile } from "../../src/device/profiles";
import type { TimelineEvent } from "../../src/match/online/timeline/matchHistory";
import {
  type GameState,
  MAX_MISSED_TURNS,
  type PlayerId,
  RESIGN_INTENT,
} from "../../src/runtime/rules/state";
import { type Happening, happeningsOf } from "./happenings";
import type { RefereeAction } from "./referee";

/** The events of a match, as its players read them. */
export interface History {
  /**
   * Oldest first. Nothing is removed, so an event's `seq` is its index plus 1.
   */
  events: MatchEvent[];
  /** The public view of the position after the last action. */
  position: GameState;
}

export interface MatchEvent extends TimelineEvent {
  /** The only seat that may see it, or null for all. */
  onlyFor: number | null;
}

type Game = Pick<DeviceProfile, "id" | "turnModel">;

export function openHistory(game: Game, position: GameState, atMs: number): History {
  const history: History = { events: [], position };
  write(history, game, position, null, happeningsOf(game.id, "deal", position), atMs);
  return history;
}

/** Adds the events of an action. `position` is the public view after it. */
export function recordAction(
  history: History,
  game: Game,
  { actor, type, standIn }: RefereeAction,
  { position, missed, atMs }: { position: GameState; missed: number; atMs: number },
): void {
  // The events of an action belong to the turn in which it was made, so they are written with the
  // old position: the first move, made at `moveNumber` 0, gets turn 1.
  const before = history.position;
  history.position = position;
  const ranOut = { name: "player.timed_out", values: { strike: missed, limit: MAX_MISSED_TURNS } };
  const newHappenings: Happening[] = [];
  if (type === "forfeit") {
    // A player removed for missing turns gets both events; a forfeit below the limit gets only the
    // second.
    if (missed === MAX_MISSED_TURNS) newHappenings.push(ranOut);
    newHappenings.push({ name: "player.forfeited" });
  } else if (type === RESIGN_INTENT) newHappenings.push({ name: "player.forfeited" });
  else if (type === "phase") newHappenings.push({ name: "phase.advanced" });
  else if (actor !== null) {
    // A move made for a player is told in addition to its cause: a missed turn, or a seat that is
    // no longer played.
    if (standIn) newHappenings.push(missed > 0 ? ranOut : { name: "player.auto_action" });
    newHappenings.push(...happeningsOf(game.id, type, position));
  }
  write(history, game, before, actor, newHappenings, atMs);

  const { round } = position;
  if (round !== undefined && round !== before.round) {
    const started = { name: "round.started", values: { round } };
    // Written with the new position, so it opens the new round and doesn't close the old one.
    write(history, game, position, null, [started], atMs);
  }
}

/** The newest events that this seat may see, or the newest before `before`. */
export function readHistory(
  { events }: History,
  seat: number,
  { before, limit }: { before: number; limit: number },
): { events: TimelineEvent[]; cursor: number | null } {
  const seen = events.filter(
    ({ seq, onlyFor }) => seq < before && (onlyFor === null || onlyFor === seat),
  );
  // `limit` must be at least 1, because `slice(-0)` returns the whole list.
  const page = seen.slice(-limit);
  return {
    events: page.map(({ onlyFor: _, ...event }) => event),
    cursor: seen.length > page.length ? page[0]!.seq : null,
  };
}

function write(
  { events }: History,
  { turnModel }: Game,
  position: GameState,
  actor: PlayerId | null,
  newHappenings: readonly Happening[],
  atMs: number,
): void {
  const { players, moveNumber, round = null } = position;
  // In games without turns, events are grouped by round.
  const turn = turnModel.independentSeats ? (round ?? 1) : moveNumber + 1;
  for (const { name, values = {}, by = actor, own } of newHappenings) {
    const actorSeat = by === null ? null : players.indexOf(by);
    const isRepeated = events.some(
      (event) => event.turn === turn && event.type === name && event.actorSeat === actorSeat,
    );
    // Limits private events and those about missed turns to one per seat and turn. Other events
    // may repeat.
    if ((own || name.startsWith("player.")) && isRepeated) continue;
    events.push({
      seq: events.length + 1,
      type: name,
      atMs,
      round,
      turn,
      actorSeat,
      presentationKey: `events.${name}`,
      payload: values,
      onlyFor: own ? actorSeat : null,
    });
  }
}
