import { fields, isNumber, isText, oneOf, optional } from "@/core/checks";
import { isRecord } from "@/core/isRecord";
import { isBotLevel } from "./levels";
import type { BotDecision, BotRequest } from "./strategy";

/** Page to worker. */
export interface DecideMessage {
  kind: "decide";
  requestId: number;
  request: BotRequest;
}

/** Page to worker: drops the request if it is still queued. */
export interface CancelMessage {
  kind: "cancel";
  requestId: number;
}

/** Worker to page. Repeats the position, so that the page can check which one was decided. */
export interface DecidedMessage {
  kind: "decided";
  requestId: number;
  gameId: string;
  matchId: string;
  seq: number;
  playerId: number;
  outcome: BotDecision;
  elapsedMs: number;
}

/** Returns null for messages that the worker can't handle. */
export function readPageMessage(data: unknown): DecideMessage | CancelMessage | null {
  return isDecide(data) || isCancel(data) ? (data as DecideMessage | CancelMessage) : null;
}

export function readDecidedMessage(data: unknown): DecidedMessage | null {
  return isDecided(data) ? (data as DecidedMessage) : null;
}

const position = { gameId: isText, matchId: isText, seq: isNumber, playerId: isNumber };
const isCancel = fields({ kind: oneOf("cancel"), requestId: isNumber });
const isDecide = fields({
  kind: oneOf("decide"),
  requestId: isNumber,
  request: fields({
    ...position,
    askedAt: isNumber,
    state: isRecord,
    level: optional(isBotLevel),
  }),
});
const isDecided = fields({
  ...position,
  kind: oneOf("decided"),
  requestId: isNumber,
  outcome: isRecord,
});
