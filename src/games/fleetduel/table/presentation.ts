/*
 * Builds what the page around the board shows about a match: seats, a status line, the last shot
 * in words, a playing tip and the final result. Apart from the seat colours, which are read once,
 * the table and state are read again on each call, so a switched sea or a moved ship shows up
 * without a new presentation. The status and the tip both judge the fleet through `layoutOf`,
 * which keeps them in agreement about overlaps and completeness. Nothing here changes the table or
 * the state.
 */
import type { TablePresentation, TableStatus } from "@/runtime/contract";
import { FINISHED_PHASE, type PlayerId } from "@/runtime/rules/state";
import { FLEET_LENGTHS } from "../board";
import type { FleetState } from "../rules";
import { conflictsOf } from "./staging";
import { cellName, type FleetTable, isArranging, isUrgent, ownFleet } from "./view";

const HULL = "M50 5c7 11 16 27 17 43v28c0 10-3 17-9 18H42c-6-1-9-8-9-18V48C34 32 43 16 50 5Z";

export function present(table: FleetTable): TablePresentation<FleetState> {
  const { seatColors } = table.cfg;
  return {
    ...table.presentationBase(),
    // The number of ships afloat is left out while fleets are being placed, and the seat detail
    // then tells whether the player is ready.
    seats: (state) =>
      state.players.map((playerId, seat) => ({
        seat,
        playerId,
        detail: seatDetail(table, state, playerId),
        ...(state.phase !== "deploy" && {
          metric: table.seatMetric("ui.unit.afloat", state.afloat[playerId]!),
        }),
        mark: {
          kind: "vector",
          viewBox: "0 0 100 100",
          paths: [HULL],
          color: seatColors[seat]!,
        },
      })),
    activeSeats: (state) => table.seatsOnTurn(state),
    status: (state) => statusOf(table, state),
    lastMove: (state) => lastShotText(table, state),
    guidance: (state) => {
      const tip = tipOf(table, state);
      return tip === null ? null : table.playTip(tip);
    },
    outcome: (state) => table.outcomeOf(state, resultLine(table, state)),
  };
}

/**
 * The first matching case wins, so the order is the priority: the end of the match, then the
 * firing phase, then the placing of ships. Null means that there is no status line.
 */
function statusOf(table: FleetTable, state: FleetState): TableStatus | null {
  const status = (tone: string, ...keys: string[]) => ({
    tone,
    text: table.joined(...keys.map((key) => table.text(key))),
  });
  const { phase, turn } = state;
  if (phase === FINISHED_PHASE) return null;
  if (phase === "fire") {
    // Spectators are sorted out before the check of whose turn it is, because they control neither
    // player and would otherwise be told that they are under fire.
    if (table.spectating()) return status("waits", "ui.watchingFire");
    if (!table.controls(turn)) return status("waits", "ui.underFire");
    if (table.pending) return status("active", "ui.firing");
    if (table.sea === "mine") return status("idle", "ui.flipHint");
    return status("active", "ui.fireHint");
  }
  if (!isArranging(table, state)) return status("waits", "ui.enemyDeploying");
  if (table.isSending) return status("active", "ui.sending");
  const { placed, isClashing } = layoutOf(table, state);
  if (isClashing) return status("alert", "ui.adjustFleet");
  // Counting is enough here, because a layout with overlaps has already returned above.
  const isComplete = placed === FLEET_LENGTHS.length;
  const number = table.fmt();
  const count = { n: number(placed), total: number(FLEET_LENGTHS.length) };
  const withCount = (tone: string, key: string) => ({
    tone,
    text: table.joined(table.text(key), table.text("ui.placedOf", count)),
  });
  // Urgency changes the tone but not the facts: a full fleet gets the call to commit, an
  // unfinished one the call to arrange, both with the count.
  if (isUrgent(table, state))
    return withCount("alert", isComplete ? "ui.commitNow" : "ui.arrangeNow");
  if (placed === 0) return status("active", "ui.arrangeFirst");
  return isComplete ? status("active", "ui.fleetSet") : withCount("active", "ui.arrange");
}

function tipOf(table: FleetTable, state: FleetState): string | null {
  // No tip while the player can't act, while the fleet is being sent, or while a ship is held.
  if (!table.mayAct(state) || table.isSending || table.staging.held) return null;
  if (state.phase === "fire") return "cell";
  const { placed, isClashing } = layoutOf(table, state);
  if (isClashing) return "overlap";
  return placed === FLEET_LENGTHS.length ? "ready" : "fleet";
}

/** The number of placed ships, sent or not, and whether some of them overlap. */
function layoutOf(table: FleetTable, state: FleetState) {
  // Sent and staged ships are simply added, so 2 sent and 1 staged give 3. A ship in both lists
  // would count twice, so it has to leave the staged ones once it is sent.
  const { staging } = table;
  const deployed = ownFleet(table, state);
  return {
    placed: deployed.length + staging.staged.length,
    isClashing: conflictsOf(staging, deployed).size > 0,
  };
}

function seatDetail(table: FleetTable, state: FleetState, player: PlayerId): string {
  if (state.phase !== "deploy") {
    // `map` makes a new array, so sorting the largest first doesn't reorder the wrecks in the
    // state.
    const sizes = state.wrecks[player]!.map(({ len }) => len).sort((a, b) => b - a);
    if (sizes.length === 0) return "";
    const number = table.fmt();
    return table.text("ui.sunkSizes", {
      sizes: sizes.map((size) => number(size)).join(table.text("ui.listSeparator")),
    });
  }
  if (state.deployed[player] === FLEET_LENGTHS.length) return table.text("ui.seat.set");
  return table.text(state.turn === player ? "ui.seat.arranging" : "ui.seat.holding");
}

/** Describes the last shot for screen readers. */
function lastShotText(table: FleetTable, { lastShot }: FleetState): string | null {
  if (!lastShot) return null;
  const { player, hit, sunk } = lastShot;
  // A shot that sinks a ship is announced as sunk, even if it also counts as a hit.
  const content = table.text(`ui.a11y.${sunk ? "sunk" : hit ? "hit" : "miss"}`);
  return table.joined(table.about(player).name, cellName(table, lastShot, content));
}

function resultLine(table: FleetTable, state: FleetState): string {
  const { winner, players, scores, shots, grid, endReason } = state;
  if (typeof winner !== "number") return "";
  // Null for spectators, who get the score without a line about their own aim.
  const own = table.spectating() ? null : (table.host?.match.myPlayerId ?? null);
  // For a spectator this is just the first player, and the hits counted from it are then not used.
  const rival = players.find((player) => player !== own)!;
  // Each grid belongs to the player whose sea it is, so the hits of this player are on the rival's
  // grid.
  const hits = grid[rival]!.flat().filter((mark) => mark === "hit").length;
  const shotsOf = (player: PlayerId) => table.counted("ui.count.shots", shots[player]!);
  return table.joined(
    table.text("ui.finalScore", {
      sunk: table.counted("ui.count.ships", scores[winner]!),
      shots: shotsOf(winner),
    }),
    // The server may send reasons that this version has no text for.
    endReason !== "fleet" && table.text(`ui.reason.${endReason}`, { defaultValue: "" }),
    own !== null &&
      players.includes(own) &&
      table.text("ui.yourAim", {
        hits: table.counted("ui.count.hits", hits),
        shots: shotsOf(own),
      }),
  );
}
