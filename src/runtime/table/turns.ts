import { FINISHED_PHASE, type GameState, type PlayerId, RESIGN_INTENT } from "../rules/state";
import { requireHost, type Table } from "./table";
import { aboutPlayer } from "./texts";

type Turn = Pick<GameState, "phase" | "turn">;

/**
 * How a state follows from the one shown before. `moved`: one action further, so there is one to
 * animate. `repeated`: the same position came again, as it often does online, and whatever moves on
 * the board goes on. `jumped`: anything else, to be drawn as it is.
 */
export type StateChange = "moved" | "repeated" | "jumped";

export function changeBetween(shown: GameState | null, state: GameState): StateChange {
  if (typeof shown?.moveSeq !== "number") return "jumped";
  // A resignation and the end of a phase count no action.
  const repeated = (["moveSeq", "phase", "turn", "winner", "round"] as const).every(
    (field) => shown[field] === state[field],
  );
  if (repeated) return "repeated";
  // Whoever concedes plays nothing: the last action stays on record, and is not to be shown again.
  if (state.endReason === RESIGN_INTENT) return "jumped";
  return state.moveSeq === shown.moveSeq + 1 ? "moved" : "jumped";
}

/** The seat on turn, for `activeSeats`; none once the game is over. */
export function seatsOnTurn({ phase, turn, players }: GameState): number[] {
  return phase === FINISHED_PHASE || turn === null ? [] : [players.indexOf(turn)];
}

/** Whose turn it is, or that the game is over. */
export function turnTitle(table: Table, state: GameState): string {
  const host = requireHost(table, "turnTitle");
  const { phase, turn } = state;
  if (phase === FINISHED_PHASE || turn === null) return host.t("ui.standings");
  return mayMove(table, state) ? host.t("ui.yourTurn") : host.t("ui.turn", aboutPlayer(host, turn));
}

export function spectating({ host }: Table): boolean {
  return host?.match.spectating === true;
}

/** This device may act for that player. */
export function controls({ host }: Table, playerId: PlayerId | null): boolean {
  const match = host?.match;
  if (!match || match.spectating || match.withdrawn || playerId === null) return false;
  return match.myPlayerId === null || match.myPlayerId === playerId;
}

/** The player this device acts as; on a shared device the one given, usually whose turn it is. */
export function actingSeat(table: Table, fallback: PlayerId | null): PlayerId | null {
  return spectating(table) ? null : (table.host?.match.myPlayerId ?? fallback);
}

/** The game runs, and this device may act for whose turn it is. */
export function mayMove(table: Table, { phase, turn }: Turn): boolean {
  return phase !== FINISHED_PHASE && controls(table, turn);
}

/** Who may act from this device where nobody holds the turn: see `BaseGameModule.freeActor`. */
export function freeActor(
  table: Table,
  { phase, turn, players }: Pick<GameState, "phase" | "turn" | "players">,
  owes: (player: PlayerId) => boolean,
): PlayerId | null {
  const player = actingSeat(table, turn);
  if (player === null || phase === FINISHED_PHASE || table.pending) return null;
  return players.includes(player) && controls(table, player) && owes(player) ? player : null;
}
