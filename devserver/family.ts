import type { IncomingHttpHeaders } from "node:http";
import type { Account, Session } from "./accounts";
import type { Ear } from "./realtime";

/**
 * The calls of one matter. Each file in `routes/` has a function as its default export that makes
 * one; nothing else has to be told about it.
 */
export interface Family {
  /** By method and path below `/api`, such as `POST /friends/:publicId`. */
  calls: Record<string, Handler>;
  /** Who may enter the private and presence channels, by name such as `private-match.:id`. */
  channels?: Record<string, ChannelRule>;
  /** Public files, by method and path below `/storage`, such as `GET /avatars/:name.jpg`. */
  files?: Record<string, Handler>;
  /** Levers for tests and developers, by method and path below `/__platform`. */
  levers?: Record<string, Handler>;
}

/** What it returns is answered as JSON; nothing answers 204; `Answer` another status; `refuse` a failure. */
export type Handler = (call: Call) => unknown;

export interface Call {
  params: Record<string, string>;
  query: URLSearchParams;
  headers: IncomingHttpHeaders;
  /** The fields of a JSON or form body; empty when there is none or it cannot be read. */
  body: Record<string, unknown>;
  /** The body as it came, for uploads. */
  raw: Buffer;
  session: Session | null;
}

/** True, or for presence channels what the others there learn of the player. */
export type ChannelRule = (
  account: Account,
  params: Record<string, string>,
) => boolean | Record<string, unknown>;

/** What families share. */
export interface Platform {
  /** The one state that this function makes for this server, made when first asked for. */
  part<State>(make: (platform: Platform) => State): State;
  /** Sends an event to everyone who listens to a channel. */
  publish(channel: string, event: string, data: unknown): void;
  /** Hears a channel from inside this process. The answer ends it. */
  listen(channel: string, hear: Ear): () => void;
  /** Makes a call such as `POST /friends/ab12cd`, as this session's client would. */
  call(session: Session, name: string, body?: Record<string, unknown>): Promise<unknown>;
  /** The player takes part in what a presence channel is about, even if no socket of theirs gets through. */
  attend(channel: string, account: Account, info: Record<string, unknown>): void;
  /** Takes a presence channel away from somebody who no longer belongs there. */
  expel(channel: string, publicId: string): void;
  /** Signs a device out; it hears nothing more either. */
  endSession(session: Session): void;
  /** Whether some family answers this call, such as `POST /rooms`. */
  serves(call: string): boolean;
}

/** An answer that is fine, but neither 200 nor 204, or that is a file. */
export class Answer {
  constructor(
    readonly status: number,
    readonly body: unknown,
  ) {}
}

export class Refusal extends Error {
  constructor(
    readonly status: number,
    readonly body: Record<string, unknown>,
    readonly retryAfter?: number,
  ) {
    super(`refused with ${status}`);
  }
}

export function refuse(status: number, body: Record<string, unknown>, retryAfter?: number): never {
  throw new Refusal(status, body, retryAfter);
}

/** The caller's session; strangers are refused. */
export function signedIn(call: Call): Session {
  return call.session ?? refuse(401, { message: "Unauthenticated." });
}
