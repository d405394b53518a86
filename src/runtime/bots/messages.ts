import { fields, isNumber, isText, maybe, oneOf } from "@/core/checks";
import { isRecord } from "@/core/isRecord";
import { isBotLevel } from "./levels";
import type { BotDecision, BotRequest } from "./strategy";

/** Page to worker: decide this. */
export interface DecideMessage {
  kind: "decide";
  requestId: number;
  request: BotRequest;
  /** The time on the page's clock. */
  pageNow?: number;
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

/** What the page sent, if a worker can act on it. */
export function readPageMessage(data: unknown): DecideMessage | CancelMessage | null {
  return isDecide(data) || isCancel(data) ? (data as DecideMessage | CancelMessage) : null;
}

/** What the worker answered, if it has the shape of an answer. */
export function readDecidedMessage(data: unknown): DecidedMessage | null {
  return isDecided(data) ? (data as DecidedMessage) : null;
}

const position = { gameId: isText, matchId: isText, seq: isNumber, playerId: isNumber };
const isCancel = fields({ kind: oneOf("cancel"), requestId: isNumber });
const isDecide = fields({
  kind: oneOf("decide"),
  requestId: isNumber,
  request: fields({ ...position, state: isRecord, level: maybe(isBotLevel) }),
  pageNow: maybe(isNumber),
});
const isDecided = fields({
  ...position,
  kind: oneOf("decided"),
  requestId: isNumber,
  outcome: isRecord,
});
