/*
 * Puts a pool state into words and symbols for the players: seats with their balls, the status,
 * the last move, the outcome and tips. The texts are derived from the state passed in, while
 * `table` supplies translations, number formats and whom the viewer controls. The status and the
 * screen reader text share the helpers for verdicts and consequences but combine them differently,
 * so a change to a helper affects both.
 */
import type { SeatPresentation, TablePresentation } from "@/runtime/contract";
import { FINISHED_PHASE, type PlayerId } from "@/runtime/rules/state";
import { foulBy } from "../../cue/table/fouls";
import type { CueTableModule } from "../../cue/table/table";
import { EIGHT, type Group, groupOf, isOnEight, type PoolReason } from "../judgement";
import type { PoolShot, PoolState } from "../state";
import { poolBall } from "./look";

type Table = CueTableModule<PoolState>;

/**
 * Only these reasons give the status its alert tone and the screen reader text its foul wording.
 */
const FOULS: readonly PoolReason[] = ["scratch", "no_contact", "wrong_first", "no_rail"];
/**
 * With these reasons the eight is left out of the list of fallen balls, so that it isn't mentioned
 * twice.
 */
const NAMING_EIGHT: readonly PoolReason[] = [
  "break_eight",
  "early_eight",
  "wrong_pocket",
  "called_eight",
];
const GROUPS = { 1: [1, 2, 3, 4, 5, 6, 7], 2: [9, 10, 11, 12, 13, 14, 15] } as const;

export function present(table: Table): TablePresentation<PoolState> {
  return {
    ...table.presentationBase(),
    seats: (state) => state.players.map((player, seat) => seatOf(table, state, player, seat)),
    activeSeats: (state) => table.seatsOnTurn(state),
    status: (state) => statusOf(table, state),
    lastMove: (state) => lastMoveText(table, state),
    outcome: (state) => table.outcomeOf(state, endText(table, state)),
    guidance(state) {
      // No tip while the viewer can't strike or is already setting the power.
      if (!table.isToStrike(state) || table.dock?.isSettingPower()) return null;
      return table.playTip(tipFor(state));
    },
  };
}

function tipFor({ phase, breaking, targets }: PoolState): string {
  // The order matters: the break comes before all else, and a player on the eight gets that tip
  // even while placing the cue ball.
  if (breaking) return "opening";
  if (isOnEight(targets)) return "eight";
  return phase === "place" ? "place" : "aim";
}

function seatOf(
  table: Table,
  { groups, balls }: PoolState,
  playerId: PlayerId,
  seat: number,
): SeatPresentation {
  const group = groups[playerId] ?? 0;
  if (group === 0) return { seat, playerId, detail: table.text("ui.seat.open") };
  const left = balls.map(([id]) => id).filter((id) => groupOf(id) === group);
  const isCleared = left.length === 0;
  // The eight joins the row only when the player's own group is gone. It isn't marked as done
  // until it has left the table too.
  const shown = [...GROUPS[group], ...(isCleared ? [EIGHT] : [])];
  const isThere = (id: number) => balls.some(([each]) => each === id);
  return {
    seat,
    playerId,
    pieces: {
      label: isCleared
        ? table.text("ui.seat.onEight", { group: table.text(`ui.groups.${group}`) })
        : table.text("ui.seat.balls", {
            balls: runsOf(table, left),
            group: table.text(`ui.groups.${group}`),
          }),
      items: shown.map((id) => ({
        color: poolBall(id).color,
        text: "",
        banded: id > EIGHT,
        done: !isThere(id),
      })),
    },
  };
}

/** Joins consecutive numbers into ranges. */
function runsOf(table: Table, balls: readonly number[]): string {
  // The balls must come in ascending order: 1, 2, 3, 5 becomes 1–3 and 5, but 3, 2, 1 would stay
  // three separate entries.
  const number = table.fmt();
  const runs: [number, number][] = [];
  for (const ball of balls) {
    const run = runs.at(-1);
    // For the first ball there is no run yet; the comparison with undefined fails and a new run
    // starts.
    if (run?.[1] === ball - 1) run[1] = ball;
    else runs.push([ball, ball]);
  }
  return table.listed(
    runs.map(([first, last]) =>
      first === last ? number(first) : `${number(first)}–${number(last)}`,
    ),
  );
}

/**
 * True only until the next move. Placing the cue ball raises `moveSeq`, and the old verdict
 * disappears from the texts.
 */
const isJustPlayed = ({ lastShot, moveSeq }: PoolState): boolean => lastShot?.seq === moveSeq;

function statusOf(table: Table, state: PoolState): ReturnType<TablePresentation["status"]> {
  const { phase, lastShot } = state;
  if (phase === FINISHED_PHASE) return null;
  const isOwn = table.isOwnTurn(state);
  const isAsked = table.isToStrike(state);
  const shot = isJustPlayed(state) ? lastShot : null;
  const isFoul = shot !== null && FOULS.includes(shot.reason);
  // After these outcomes the consequence already tells the player what to do, so an instruction
  // would repeat it.
  const isSaid = shot !== null && (shot.next === "ball_in_hand" || shot.next === "rerack");
  const parts = [
    shot &&
      (isFoul ? foulBy(table, shot.shooter, verdictText(table, shot)) : verdictText(table, shot)),
    shot && consequenceText(table, shot, isOwn),
    isAsked && !isSaid && instructionText(table, state),
  ];
  // Parts that don't apply are null, false or empty, and are dropped before joining.
  const text = parts.filter(Boolean).join(" ");
  if (!text) return null;
  return { text, tone: isFoul ? "alert" : isOwn ? "active" : "idle", isMove: isFoul };
}

function verdictText(table: Table, { reason, pots, first }: PoolShot): string {
  if (reason === "potted" || reason === "no_pot") {
    // The general text is used if no ball fell, or only the cue ball.
    return fallenText(table, pots) || table.text(`ui.shots.${reason}`);
  }
  if (reason === "wrong_first" && first !== null) {
    return table.text("ui.shots.wrong_ball", { ball: table.fmt()(first) });
  }
  return table.text(`ui.shots.${reason}`);
}

/** Names the potted balls, except for the cue ball and those that `isMentioned` accepts. */
function fallenText(
  table: Table,
  pots: PoolShot["pots"],
  isMentioned = (_id: number) => false,
): string {
  const fallen = pots.map(([id]) => id).filter((id) => id !== 0 && !isMentioned(id));
  if (fallen.length === 0) return "";
  // Sorts the new array made by `filter`, so the recorded order of `pots` in the state is
  // untouched.
  const balls = table.listed(fallen.sort((one, other) => one - other).map(table.fmt()));
  return table.counted("ui.shots.potted", fallen.length, { balls });
}

function consequenceText(table: Table, shot: PoolShot, acts: boolean): string {
  const { next, assigned } = shot;
  if (next === "ball_in_hand") {
    // A spectator is neither the acting player nor the opponent, and needs a neutral wording.
    const whose = acts ? "inHandYou" : table.spectating() ? "inHand" : "rivalInHand";
    return table.text(`ui.status.${whose}`);
  }
  if (next === "rerack") return acts ? table.text("ui.status.yourBreak") : "";
  // The player who acts isn't told here, because the instruction that follows names the group.
  return assigned && !acts ? table.text("ui.status.assigned") : "";
}

function instructionText(table: Table, state: PoolState): string {
  const { phase, breaking, targets, turn, groups } = state;
  const say = (key: string, options?: { group: string }) => table.text(`ui.status.${key}`, options);
  if (breaking) {
    // Comes before the phase, since power can be set for the break while the cue ball is still
    // being placed.
    if (table.dock?.isSettingPower()) return say("breakPower");
    return say(phase === "place" ? "placeBreak" : "break");
  }
  const isLast = isOnEight(targets);
  if (phase === "place") return say(isLast ? "placeEight" : "place");
  if (isLast) return say("eight");
  const group: Group = groups[turn!] ?? 0;
  return group === 0 ? say("open") : say("group", { group: table.text(`ui.groups.${group}`) });
}

/** Describes the latest move for screen readers: potted balls, fouls and consequences. */
function lastMoveText(table: Table, state: PoolState): string | null {
  const { lastShot, phase, turn, moveSeq } = state;
  if (lastShot && isJustPlayed(state)) {
    const { shooter, reason, pots, assigned } = lastShot;
    // For these two reasons `verdictText` has already listed the fallen balls; for the others they
    // are added at the end.
    const namesBalls = reason === "potted" || reason === "no_pot";
    const namesEight = NAMING_EIGHT.includes(reason);
    const text = verdictText(table, lastShot);
    const verdict = [
      FOULS.includes(reason) ? table.text("ui.a11y.foul", { what: text }) : text,
      assigned ? groupsText(table, state) : consequenceText(table, lastShot, table.controls(turn)),
      !namesBalls && fallenText(table, pots, (id) => namesEight && id === EIGHT),
    ]
      .filter(Boolean)
      .join(" ");
    return table.text("ui.a11y.shot", { ...table.about(shooter), verdict });
  }
  // Without a fresh shot, a running state in these phases was reached by placing the cue ball.
  // Placing keeps the turn, so `turn` is the player who did it. A new game, with `moveSeq` 0, has
  // no last move.
  const isPlaced = moveSeq > 0 && turn !== null && (phase === "play" || phase === "break");
  return isPlaced ? table.text("ui.a11y.placed", table.about(turn)) : null;
}

/** Tells that the groups are assigned, and which one the viewer has. */
function groupsText(table: Table, { players, turn, groups }: PoolState): string {
  const set = table.text("ui.status.assigned");
  // The player on turn comes first, so a viewer who controls both seats hears about the one who
  // acts. A viewer who controls neither only hears that the groups are set.
  const reader = [turn, ...players].find((player) => table.controls(player)) ?? null;
  if (reader === null) return set;
  const group = table.text(`ui.groups.${groups[reader]}`);
  return `${set} ${table.text("ui.status.group", { group })}`;
}

function endText(table: Table, { endReason, lastShot }: PoolState): string {
  if (!endReason) return "";
  // An illegal eight needs more than the bare result: who potted it, and by which reason of the
  // last shot it lost the game.
  if (endReason !== "illegal_eight" || !lastShot) return table.text(`ui.reason.${endReason}`);
  return table.joined(
    table.text("ui.reason.illegal_eight", table.about(lastShot.shooter)),
    table.text(`ui.lostEight.${lastShot.reason}`),
  );
}
