/*
 * Turns a snooker state into what the player to move, the opponent and spectators read: status,
 * tips, the latest move and the reason for the end. Foul, warning and instruction are separate
 * texts, so that the status line and the options card can each combine them in their own way.
 * `justPlayed` ties the foul and the latest move to `moveSeq`, so they vanish with the next move.
 * The nominated ball isn't part of the state; it comes in as a function and is read anew at each
 * call.
 */
import type { TablePresentation, TableStatus } from "@/runtime/contract";
import { FINISHED_PHASE } from "@/runtime/rules/state";
import { foulBy } from "../../cue/table/fouls";
import type { CueTableModule } from "../../cue/table/table";
import { BLACK, isRed } from "../snookerTable";
import { MAX_DRY, type SnookerShot, type SnookerState } from "../state";
import { isOpening } from "./openings";

type Table = CueTableModule<SnookerState>;

/** The viewer: the player to move, the opponent, or a spectator. */
type Reader = "self" | "rival" | "watcher";

/** From this many shots in a row without a pot on, players see how many are left. */
const DRY_WARNING = 12;
/**
 * A third full-ball miss ends the frame, so the warning comes when two are counted.
 */
const FULL_MISSES_WARNING = 2;
const MISSES_WARNING = 4;

/** `chosen` returns the ball that the player has nominated. */
export function present(
  table: Table,
  chosen: () => number | null,
): TablePresentation<SnookerState> {
  return {
    ...table.presentationBase(),
    seats: ({ players, scores }) =>
      players.map((playerId, seat) => ({
        seat,
        playerId,
        detail: table.text("ui.score", { n: table.fmt()(scores[seat]!) }),
      })),
    activeSeats: (state) => table.seatsOnTurn(state),
    status: (state) => statusOf(table, state, chosen()),
    lastMove: (state) => lastMoveText(table, state),
    outcome: (state) => table.outcomeOf(state, endText(table, state)),
    guidance(state) {
      if (!table.isOwnTurn(state) || table.dock?.isSettingPower()) return null;
      const { phase, on } = state;
      // Once the aim or a tap has found a colour, the tip changes from choosing to aiming.
      const isColour = on === "colour" && chosen() === null;
      return table.playTip(
        phase === "choice" || phase === "place" ? phase : isColour ? "colour" : "aim",
      );
    },
  };
}

export const ballName = (table: Table, id: number) => table.text(`ui.balls.${isRed(id) ? 1 : id}`);

function readerOf(table: Table, state: SnookerState): Reader {
  // Spectators are sorted out first, or they would be taken for one of the two players.
  if (table.spectating()) return "watcher";
  return table.controls(state.turn) ? "self" : "rival";
}

function statusOf(table: Table, state: SnookerState, chosen: number | null): TableStatus | null {
  if (state.phase === FINISHED_PHASE) return null;
  const reader = readerOf(table, state);
  const foul = foulText(table, state);
  // During a choice, the options card gives the warning instead, worded for the rival of the
  // player who reads it.
  const warning = state.phase === "choice" ? "" : warningText(table, state, reader);
  // After a foul, the foul text is enough. A choice without a foul, as in a tie, still needs the
  // instruction.
  const isSaid = state.phase === "choice" && foul !== "";
  const parts = [foul, warning, isSaid ? "" : instructionText(table, state, reader, chosen)];
  const tone = foul || warning ? "alert" : reader === "self" ? "active" : "idle";
  // The text already tells the latest move if it names a foul or a new rack, which `lastMoveText`
  // reports as well.
  const isMove = foul !== "" || justPlayed(state)?.reason === "stalemate";
  return { text: parts.filter(Boolean).join(" "), tone, isMove };
}

/**
 * A choice or a placement raises `moveSeq` but leaves `lastShot` as it is. With `seq` 1 and
 * `moveSeq` 2, the shot is no longer the latest move, and the result is null.
 */
const justPlayed = ({ lastShot, moveSeq }: SnookerState): SnookerShot | null =>
  lastShot?.seq === moveSeq ? lastShot : null;

/** Names the latest foul and its penalty. Empty if there was none. */
export function foulText(table: Table, state: SnookerState): string {
  const shot = justPlayed(state);
  const penalty = penaltyText(table, state);
  return shot && penalty ? foulBy(table, shot.shooter, penalty) : "";
}

function penaltyText(table: Table, state: SnookerState): string {
  const shot = justPlayed(state);
  if (!shot || shot.penalty === 0) return "";
  // Without a match there is no own player, so the penalty is worded as for a spectator.
  const { myPlayerId } = table.host?.match ?? { myPlayerId: null };
  const isWatched = table.spectating() || myPlayerId === null;
  const key = isWatched ? "watched" : shot.shooter === myPlayerId ? "given" : "taken";
  // The penalty text names the player who didn't shoot. A shot always has such a player, as two
  // take part.
  const other = state.players.find((player) => player !== shot.shooter)!;
  const points = table.text(`ui.penalty.${key}`, {
    n: table.fmt()(shot.penalty),
    name: table.isolatedName(other),
  });
  return `${table.text(`ui.shots.${shot.reason}`)} ${points}`;
}

/**
 * Gives one warning at most, in order of precedence: full-ball misses, other misses, a new rack,
 * then visits without a pot. With `dryVisits` at 11 the result is empty; at 12 it counts what is
 * left up to `MAX_DRY`.
 */
export function warningText(table: Table, state: SnookerState, reader: Reader): string {
  const { fullMisses, misses, dryVisits } = state;
  if (fullMisses === FULL_MISSES_WARNING) return table.text(`ui.fullWarning.${reader}`);
  if (misses === MISSES_WARNING) return table.text(`ui.missWarning.${reader}`);
  if (justPlayed(state)?.reason === "stalemate") return table.text("ui.status.stalemate");
  if (dryVisits < DRY_WARNING) return "";
  return table.counted("ui.status.dry", MAX_DRY - dryVisits);
}

export function instructionText(
  table: Table,
  state: SnookerState,
  reader: Reader,
  chosen: number | null,
): string {
  const { phase, choices, hand, on, colourOn, visitBreak, freeBall, nominations } = state;
  const say = (key: string, options?: object) =>
    table.text(`ui.status.${key}`, options as Record<string, string>);
  const acts = reader === "self";
  if (phase === "choice") {
    if (!acts) return say(reader === "rival" ? "waits" : "watches");
    return say(choices.includes("first") ? "chooseTie" : "choose");
  }
  // The opening instruction replaces all the others, and changes while the power is being set.
  if (acts && isOpening(state)) return say(table.dock?.isSettingPower() ? "openPower" : "open");
  const isOpen = on === "colour" && chosen === null;
  // `chosen` may be a ball that this state doesn't let the player nominate. Then the text falls
  // back to the ball on.
  const named = chosen !== null && nominations.includes(chosen) ? chosen : null;
  // All reds share the name of ball 1, so 1 stands for whichever red is hit.
  const ball =
    named !== null
      ? ballName(table, named)
      : on === "colour"
        ? table.text("ui.aColour")
        : ballName(table, on === "red" ? 1 : colourOn);
  // Parts whose condition fails are passed as `false`. The last part is always a text, so the
  // instruction is never empty here.
  return table.joined(
    visitBreak > 0 && say("visit", { n: table.fmt()(visitBreak) }),
    phase === "place" && acts && say(hand === "d" ? "inD" : "place"),
    freeBall && say("freeBall"),
    isOpen && acts ? say("colour") : say("on", { ball }),
  );
}

function endText(table: Table, { endReason, balls, lastShot }: SnookerState): string {
  if (!endReason) return "";
  const shooter = lastShot ? table.about(lastShot.shooter) : {};
  // With the black still on the table, players may not understand why the frame is over.
  let black = "";
  if (endReason === "frame_score") {
    // The foul is tested first because a foul can pot the black too. The second text is only for a
    // black that is still on the table.
    if (lastShot && lastShot.penalty > 0) black = table.text("ui.blackFoul", shooter);
    else if (balls.some(([id]) => id === BLACK)) black = table.text("ui.blackTooLate");
  }
  return table.joined(table.text(`ui.reason.${endReason}`, shooter), black);
}

/** Describes the latest move for screen readers. */
function lastMoveText(table: Table, state: SnookerState): string | null {
  const shot = justPlayed(state);
  const { moveSeq, phase, turn, lastShot, players, tieBlack, tieChooser } = state;
  if (shot) {
    // The cue ball has id 0. It isn't listed among the fallen balls, since the foul text covers
    // it.
    const fallen = shot.pots.map(([id]) => id).filter((id) => id !== 0);
    const balls = table.listed(fallen.map((id) => ballName(table, id)));
    const foul = penaltyText(table, state);
    const verdict =
      shot.reason === "scored"
        ? table.counted("ui.a11y.scored", shot.points, { balls })
        : shot.reason === "stalemate"
          ? table.text("ui.status.stalemate")
          : foul && balls
            ? `${foul} ${table.text("ui.a11y.fallen", { balls })}`
            : foul || table.text(`ui.shots.${shot.reason}`);
    return table.text("ui.a11y.shot", { ...table.about(shot.shooter), verdict });
  }
  if (moveSeq === 0 || turn === null) return null;
  // Choices follow a foul or a tie. Any other move between two shots is a placement.
  const isLevel = tieBlack && phase === "place";
  // A choice is the move right after the shot: `seq` 1 and `moveSeq` 2. At `moveSeq` 3, the same
  // shot no longer counts, and the move is read as a placement.
  const isChoice = lastShot?.seq === moveSeq - 1 && (isLevel || lastShot.penalty > 0);
  // In a tie `tieChooser` decides; after a foul it is the player who didn't shoot.
  const chooser = isLevel ? tieChooser : players.find((player) => player !== lastShot?.shooter);
  if (isChoice && chooser !== undefined) {
    return table.text("ui.a11y.chosen", table.about(chooser));
  }
  return phase === "play" ? table.text("ui.a11y.placed", table.about(turn)) : null;
}
