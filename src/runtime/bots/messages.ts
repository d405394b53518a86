import type { BotDecision, BotRequest } from "./strategy";

/** Page to worker: decide this. */
export interface DecideMessage {
  kind: "decide";
  requestId: number;
  request: BotRequest;
}

/** Page to worker: drop this request if it still waits. */
export interface CancelMessage {
  kind: "cancel";
  requestId: number;
}

/** Worker to page: the decision, with enough of the request to tell which position it answers. */
export interface DecidedMessage {
  kind: "decided";
  requestId: number;
  gameId: string;
  matchId: string;
  seq: number;
  playerId: number;
  outcome: BotDecision;
  /** Wall-clock time the decision took in the worker. */
  elapsedMs: number;
}
