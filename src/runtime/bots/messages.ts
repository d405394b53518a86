import { isRecord } from "@/core/isRecord";
import { isBotLevel } from "./levels";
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

/** What the page sent, if a worker can act on it. */
export function readPageMessage(data: unknown): DecideMessage | CancelMessage | null {
  if (!isRecord(data) || !isNumber(data.requestId)) return null;
  if (data.kind === "cancel") return data as unknown as CancelMessage;
  if (data.kind === "decide" && isBotRequest(data.request)) return data as unknown as DecideMessage;
  return null;
}

/** What the worker answered, if it has the shape of an answer. */
export function readDecidedMessage(data: unknown): DecidedMessage | null {
  const valid =
    isRecord(data) &&
    data.kind === "decided" &&
    [data.requestId, data.seq, data.playerId].every(isNumber) &&
    [data.gameId, data.matchId].every(isText) &&
    isRecord(data.outcome);
  return valid ? (data as unknown as DecidedMessage) : null;
}

function isBotRequest(value: unknown): value is BotRequest {
  return (
    isRecord(value) &&
    [value.gameId, value.matchId].every(isText) &&
    [value.seq, value.playerId].every(isNumber) &&
    isRecord(value.state) &&
    (value.level === undefined || isBotLevel(value.level))
  );
}

const isNumber = (value: unknown) => typeof value === "number";
const isText = (value: unknown) => typeof value === "string";
