/*
 * Decides whether a value of unknown shape is a board or state that this game can reach, and
 * answers null if it isn't. The view check settles the field shapes first, so the stricter check
 * for the referee's state can compare boards, counts and clock with each other without testing
 * types again. Boards are judged by playing them out with the functions of the board module. The
 * solo session and the bot reuse the pair and board checks for their own input.
 */
import {
  either,
  entriesOf,
  fields,
  integer,
  listOf,
  nullOr,
  oneOf,
  recordOf,
  where,
} from "@/core/checks";
import { isCount } from "@/core/numbers";
import { isPhaseDeadline } from "@/runtime/phaseDeadline";
import { readShared } from "@/runtime/rules/readShared";
import { FINISHED_PHASE, type PlayerId, RESIGN_INTENT } from "@/runtime/rules/state";
import { pick } from "@/runtime/rules/views";
import { freePairs, gapsOf, HINT_LIMIT, PAIRS, POSITIONS, type Tiles, withoutPair } from "./board";
import type { TilePairsBoard, TilePairsState } from "./state";

/**
 * The length of each phase in milliseconds. isRunning accepts a clock only if its opening and
 * closing times are exactly this far apart.
 */
export const PHASE_MS = { starting: 3000, race: 120_000 };

/**
 * Gives keys such as "race:1". A clock whose key was made for an earlier phase or revision no
 * longer matches the state.
 */
export const clockKey = ({
  phase,
  clockRevision,
}: Pick<TilePairsState, "phase" | "clockRevision">) => `${phase}:${clockRevision}`;

/**
 * Positions must ascend, so a pair has just one spelling: [3, 8] passes, but [8, 3] and [3, 3]
 * don't.
 */
export const isPairShape = where(
  listOf(integer(0, POSITIONS - 1), 2),
  ([one, other]) => one < other,
);

const areTiles = listOf(nullOr(integer(1, PAIRS)), POSITIONS);

/** Returns a copy of a board that can be cleared, or null for anything else. */
export function readTiles(value: unknown): (number | null)[] | null {
  if (!areTiles(value)) return null;
  const tiles = [...value];
  // Each kind still on the board must occur exactly twice. Gaps are skipped, so a partly cleared
  // board can pass.
  const isPaired = tiles.every(
    (kind) => kind === null || tiles.filter((other) => other === kind).length === 2,
  );
  // Free tiles stay free, so the order in which pairs are taken doesn't matter.
  let left: Tiles = tiles;
  // Takes the first free pair until there is none. If this run gets stuck, no other order would
  // clear the board either, so one attempt is enough.
  for (let pair = freePairs(left)[0]; pair; pair = freePairs(left)[0])
    left = withoutPair(left, pair);
  return isPaired && gapsOf(left) === POSITIONS ? tiles : null;
}

export function readTilePairsView(raw: unknown): TilePairsState | null {
  const seen = readShared<TilePairsState>(raw, {
    seats: 2,
    phases: ["starting", "race"],
    records: ["secret"],
  });
  // The shared fields are read first because ownFields needs the player list. The turn must be
  // null, as both players race at once.
  return seen && seen.turn === null && ownFields(seen.players)(seen) ? seen : null;
}

/** Checks the referee's state. Returns null for views, and for states that no race can reach. */
export function readTilePairs(raw: unknown): TilePairsState | null {
  const saved = readTilePairsView(raw);
  if (!saved) return null;
  const { players, myPlayer, myHint, myHintsUsed, privateBoard, secret, racers } = saved;
  const isReferees =
    myPlayer === null && myHint === null && myHintsUsed === 0 && privateBoard.length === 0;
  const [one, other] = players.map((player) => secret[player]);
  // Both players need a board, and a third entry in secret is refused. This also turns away views
  // that show only one board.
  const isWhole = isReferees && Object.keys(secret).length === 2 && one && other;
  if (!isWhole || ![one, other].every(canBeCleared)) return null;

  // Each pair taken leaves two gaps, so 6 gaps mean 3 pairs. The public racers counts must agree
  // with this.
  const pairs = [one, other].map(({ tiles }) => gapsOf(tiles) / 2) as [number, number];
  const isCounted = players.every((player, seat) => racers[player]!.pairs === pairs[seat]);
  // Both boards come from one deal, so the kinds must match wherever both still have a tile. A gap
  // on either side proves nothing and passes.
  const isSameDeal = one.tiles.every((kind, index) => {
    const rivals = other.tiles[index];
    return kind === null || rivals === null || kind === rivals;
  });
  // Pairs and hints each count as one action: 3 and 2 pairs with 1 hint make 6.
  const acted = pairs[0] + pairs[1] + one.hintsUsed + other.hintsUsed;
  const valid =
    isCounted &&
    isSameDeal &&
    hasFittingCounts(saved, acted) &&
    (saved.phase === FINISHED_PHASE
      ? hasFittingEnd(saved, pairs)
      : isRunning(saved, Math.max(...pairs), acted));
  if (!valid) return null;
  const [first, second] = players as [PlayerId, PlayerId];
  return { ...saved, secret: { [first]: pick(one, BOARD), [second]: pick(other, BOARD) } };
}

/**
 * A hint stays after its pair is taken, so it is null exactly when no hint was used.
 */
const canBeCleared = ({ tiles, hint, hintsUsed }: TilePairsBoard) =>
  readTiles(tiles) !== null && (hint === null) === (hintsUsed === 0);

function hasFittingCounts(saved: TilePairsState, acted: number): boolean {
  const { moveNumber, moveSeq, endReason } = saved;
  // Resigning is an action of its own: after 6 pairs and hints, both counters must be 7.
  const counted = acted + (endReason === RESIGN_INTENT ? 1 : 0);
  return moveNumber === counted && moveSeq === counted;
}

function hasFittingEnd(saved: TilePairsState, pairs: [number, number]): boolean {
  const { players, clock, winner, endReason, round } = saved;
  if (clock !== null || winner === null) return false;
  // Comes before the round test, so a resignation is also accepted in round 0, before the race.
  if (endReason === RESIGN_INTENT) return winner !== "draw";
  if (round !== 1) return false;
  if (endReason === "deadline") return winner === winnerAtBell(players, pairs);
  // For "draw" the index is -1, which finds no count, so a cleared game can't end in a draw.
  return endReason === "cleared" && pairs[players.indexOf(winner as PlayerId)] === PAIRS;
}

/** The player with more pairs wins. Hints don't matter. */
export function winnerAtBell(
  players: readonly PlayerId[],
  [first, second]: readonly [number, number],
): PlayerId | "draw" {
  if (first === second) return "draw";
  return players[first > second ? 0 : 1]!;
}

function isRunning(saved: TilePairsState, most: number, acted: number): boolean {
  const { phase, winner, endReason, round, clock, clockRevision } = saved;
  const isStarting = phase === "starting";
  const isPlayable = isStarting ? round === 0 && acted === 0 : round === 1 && most < PAIRS;
  if (winner !== null || endReason !== null || !isPlayable) return false;
  // Only a starting phase at revision 0 may lack a clock. A race must have one.
  if (clock === null) return isStarting && clockRevision === 0;
  const lasts = PHASE_MS[phase as keyof typeof PHASE_MS];
  return clock.key === clockKey(saved) && clock.closesAtMs === clock.opensAtMs + lasts;
}

const isHint = nullOr(isPairShape);
const isHinted = integer(0, HINT_LIMIT);
/**
 * The tiles have no fixed length here because privateBoard may be empty. readTiles demands the
 * full length.
 */
const BOARD = { tiles: listOf(nullOr(integer(1, PAIRS))), hint: isHint, hintsUsed: isHinted };

/**
 * Built anew for each state, since the accepted player ids are those of that state.
 */
function ownFields(players: readonly PlayerId[]) {
  const isPlayer = oneOf(...players);
  const isPair = fields({ player: isPlayer, type: oneOf("pair"), pair: isPairShape });
  const isAsked = fields({ player: isPlayer, type: oneOf("hint") });
  return fields({
    round: oneOf(0, 1),
    clock: nullOr(isPhaseDeadline),
    clockRevision: isCount,
    secret: entriesOf(fields(BOARD)),
    privateBoard: BOARD.tiles,
    myPlayer: nullOr(isPlayer),
    myHint: isHint,
    myHintsUsed: isHinted,
    racers: recordOf(players, fields({ pairs: isCount })),
    lastMove: nullOr(either(isPair, isAsked)),
    options: listOf(isCount, 0),
    // Only solo games have this field.
    solo: oneOf(undefined),
  });
}
