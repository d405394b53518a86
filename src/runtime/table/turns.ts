import { FINISHED_PHASE, type GameState, type PlayerId } from "../rules/state";
import { requireHost, type Table } from "./table";
import { playerName } from "./texts";

type Turn = Pick<GameState, "phase" | "turn">;

/** The seat on turn, for `activeSeats`; none once the game is over. */
export function seatsOnTurn({ phase, turn, players }: GameState): number[] {
  return phase === FINISHED_PHASE || turn === null ? [] : [players.indexOf(turn)];
}

/** Whose turn it is, or that the game is over. */
export function turnTitle(table: Table, state: GameState): string {
  const host = requireHost(table, "turnTitle");
  const { phase, turn } = state;
  if (phase === FINISHED_PHASE || turn === null) return host.t("ui.standings");
  return mayMove(table, state)
    ? host.t("ui.yourTurn")
    : host.t("ui.turn", { name: playerName(host, turn) });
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

/** The game runs, and this device may act for whose turn it is. */
export function mayMove(table: Table, { phase, turn }: Turn): boolean {
  return phase !== FINISHED_PHASE && controls(table, turn);
}
