/*
 * Turns a game state into what the table shows around the board: seat panels, status line, tips,
 * last move, result and a spoken description. `present` bundles callbacks that read the state
 * passed to them and take texts and number formats from `table`. Scores, reserves and network
 * sizes are keyed by player, while colours, marks and text keys go by seat, so the position in
 * `players` links the two.
 */
import { unbroken } from "@/core/joinForLocale";
import type { TablePresentation } from "@/runtime/contract";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { type Cell, connectDistance, floorsOf, type Seat } from "../board";
import type { TowersState } from "../rules";
import { SIDES } from "./sides";

type TowersTable = BaseGameModule<TowersState>;

/** Seat colours as used in text keys. */
export const SIDE_KEYS = ["teal", "coral"] as const;

/** The seats' symbols: a disc and a diamond. */
const MARKS = ["M10 32a22 22 0 1 0 44 0a22 22 0 1 0-44 0z", "M32 5L59 32L32 59L5 32z"];

export function present(table: TowersTable): TablePresentation<TowersState> {
  const number = table.fmt();
  return {
    ...table.presentationBase(),
    // A player without an entry in `reserves` or `scores` is shown with 0.
    seats: ({ players, reserves, scores }) =>
      players.map((playerId, seat) => ({
        seat,
        playerId,
        detail: table.joined(
          table.text("ui.blocks", { n: number(reserves[playerId] ?? 0) }),
          table.text(`ui.color.${SIDE_KEYS[seat]}`),
        ),
        mark: {
          kind: "vector",
          viewBox: "0 0 64 64",
          paths: [MARKS[seat]!],
          color: SIDES[seat]!.color,
        },
        metric: table.seatMetric("ui.unit.influence", scores[playerId] ?? 0),
      })),
    activeSeats: (state) => table.seatsOnTurn(state),
    status: (state) => statusOf(table, state),
    // No tip outside the player's own turn. A possible capture takes precedence over the advice to
    // build.
    guidance: (state) => {
      if (!table.isOwnTurn(state)) return null;
      const canTake = state.legalTargets.some(({ kind }) => kind === "capture");
      return table.playTip(canTake ? "take" : "build");
    },
    lastMove: (state) => lastMoveText(table, state),
    outcome: (state) => table.outcomeOf(state, endText(table, state)),
  };
}

function statusOf(
  table: TowersTable,
  state: TowersState,
): ReturnType<TablePresentation<TowersState>["status"]> {
  // The order of the checks sets the priority: a move on its way hides the rest, and spectators
  // get no status during play.
  const { turn, players, reserves, legalTargets } = state;
  if (turn === null) return null;
  if (table.pending) return { tone: "idle", text: table.text("ui.placing") };
  if (table.spectating()) return null;
  if (!table.isOwnTurn(state)) return { tone: "waits", text: table.text("ui.waitingHint") };
  const seat = players.indexOf(turn) as Seat;
  const rival = players[1 - seat]!;
  const floors = floorsOf(state);
  // True if the side can connect with its next block: it has one left and lacks just one cell.
  const lacksOne = (side: number) =>
    reserves[players[side]!]! > 0 && connectDistance(floors, side as Seat) === 1;
  // The player's own win comes before the warning, since connecting now makes the rival's threat
  // irrelevant.
  if (lacksOne(seat)) return { tone: "active", text: table.text("ui.connectNow") };
  if (lacksOne(1 - seat)) {
    return { tone: "alert", text: table.text("ui.threat", { name: table.isolatedName(rival) }) };
  }
  // Having no legal target is signalled as an alert, though the goal text stays the same.
  const tone = legalTargets.length > 0 ? "active" : "alert";
  return { tone, text: table.text(`ui.goal.${SIDE_KEYS[seat]}`) };
}

/** Explains how the game ended, with the sums if influence decided it. */
function endText(table: TowersTable, { endReason, players, scores, networkSizes }: TowersState) {
  const reason = table.text(`ui.reason.${endReason ?? "blocked"}`);
  // Sums appear only if influence decided the game. A missing reason gets the text for `blocked`,
  // but no sums.
  if (endReason !== "supply_exhausted" && endReason !== "blocked") return reason;
  const number = table.fmt();
  const sums = players.map((player) => {
    const [total, network] = [scores[player] ?? 0, networkSizes[player] ?? 0];
    // The total consists of floors and network, so the floors are what remains: 15 in total with a
    // network of 6 leaves 9.
    const sum = table.text("ui.influenceLine", {
      ...table.about(player),
      total: number(total),
      floors: number(total - network),
      network: number(network),
    });
    return unbroken(sum);
  });
  return table.joined(reason, ...sums);
}

/**
 * The cell's name for screen readers: the row from the top, and the position in it from the left.
 */
export function cellName({ q, r }: Cell): { row: number; cell: number } {
  // Rows run from −3 to 3 and become 1 to 7. The leftmost `q` is −r − 3 in the upper rows and −3
  // from the middle row down: q 0, r −3 is row 1, cell 1, and q 0, r 0 is row 4, cell 4.
  return { row: r + 4, cell: q - Math.max(-3, -r - 3) + 1 };
}

function lastMoveText(table: TowersTable, { lastMove }: TowersState): string | null {
  if (!lastMove) return null;
  const number = table.fmt();
  const { row, cell } = cellName(lastMove);
  return table.text("ui.a11y.lastMove", {
    ...table.about(lastMove.player),
    kind: table.text(`ui.${lastMove.kind}`),
    row: number(row),
    cell: number(cell),
    height: number(lastMove.height),
  });
}

/** Describes the board for screen readers. */
export function describeBoard(table: TowersTable, state: TowersState): string {
  const { players, scores, networkSizes, reserves, legalTargets } = state;
  const number = table.fmt();
  const [first, second] = players.map((player) => number(scores[player] ?? 0));
  const [firstNetwork, secondNetwork] = players.map((player) => number(networkSizes[player] ?? 0));
  const [firstReserve, secondReserve] = players.map((player) => number(reserves[player] ?? 0));
  const countOf = (kind: string) =>
    number(legalTargets.filter((target) => target.kind === kind).length);
  const parts = [
    table.text("ui.a11y.summary", {
      turn: table.turnTitle(state),
      first,
      second,
      firstNetwork,
      secondNetwork,
      firstReserve,
      secondReserve,
    }),
    state.turn !== null &&
      table.text("ui.a11y.legal", {
        n: number(legalTargets.length),
        expand: countOf("expand"),
        build: countOf("build"),
        capture: countOf("capture"),
      }),
    lastMoveText(table, state),
  ];
  // Drops the parts that don't apply: the legal moves after the end, and the last move before
  // there is one.
  return parts.filter(Boolean).join(". ");
}
