import type { IncomingHttpHeaders } from "node:http";
import type { Account, Session } from "./accounts";
import type { ChannelListener } from "./realtime";

/**
 * A group of related calls. Every file in `routes/` exports a function by default that returns one;
 * the server finds these files by itself.
 */
export interface RouteGroup {
  /** Keyed by method and path below `/api`, such as `POST /friends/:publicId`. */
  calls: Record<string, Handler>;
  /** Who may enter private and presence channels, keyed by name, such as `private-match.:id`. */
  channels?: Record<string, ChannelRule>;
  /** Public files, keyed by method and path below `/storage`, such as `GET /avatars/:name.jpg`. */
  files?: Record<string, Handler>;
  /** Controls for tests and developers, keyed by method and path below `/__platform`. */
  controls?: Record<string, Handler>;
}

/**
 * The result is sent as JSON; undefined gives 204. Return an `Answer` for another status; use
 * `refuse` for errors.
 */
export type Handler = (call: Call) => unknown;

export interface Call {
  params: Record<string, string>;
  query: URLSearchParams;
  headers: IncomingHttpHeaders;
  /** Fields of a JSON or form body; empty if there is none or it can't be parsed. */
  body: Record<string, unknown>;
  /** The unparsed body, for uploads. */
  raw: Buffer;
  session: Session | null;
}

/**
 * Whether the player may enter. For presence channels, an object with what the other members see.
 */
export type ChannelRule = (
  account: Account,
  params: Record<string, string>,
) => boolean | Record<string, unknown>;

/** What the server offers to all route groups. */
export interface Platform {
  /** Returns this server's instance of a shared state; `make` creates it at the first call. */
  part<State>(make: (platform: Platform) => State): State;
  /** Sends an event to all subscribers of a channel. */
  publish(channel: string, event: string, data: unknown): void;
  /** Subscribes to a channel from inside this process. Returns a function that unsubscribes. */
  listen(channel: string, callback: ChannelListener): () => void;
  /** Runs a call such as `POST /friends/ab12cd` on behalf of a session. */
  call(session: Session, name: string, body?: Record<string, unknown>): Promise<unknown>;
  /** Marks a player as present in a channel, even if their live connection fails. */
  attend(channel: string, account: Account, info: Record<string, unknown>): void;
  /** Removes a player from a presence channel. */
  expel(channel: string, publicId: string): void;
  /** Signs a device out and closes its live connections. */
  endSession(session: Session): void;
  /** Whether a route handles this call, such as `POST /rooms`. */
  serves(call: string): boolean;
}

/** A successful response with another status than 200 or 204, or a file. */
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

/** Returns the caller's session; refuses calls without one. */
export function signedIn(call: Call): Session {
  return call.session ?? refuse(401, { message: "Unauthenticated." });
}
