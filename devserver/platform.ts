/**
 * The local platform server: a small stand-in for the platform's real server, with accounts,
 * friends and live channels for one developer or test. All data is lost when it ends. The calls are
 * in `routes/`, one file per topic.
 */

import type { IncomingMessage, ServerResponse } from "node:http";
import type { Duplex } from "node:stream";
import { gzipSync } from "node:zlib";
import { buildSettings } from "../src/core/requests/buildSettings";
import { joinsPlay } from "../src/core/requests/request";
import { scrambleBody } from "../src/core/requests/scramble";
import { createAccounts, type Session } from "./accounts";
import { createUpdateDesk, mustBeNewEnough } from "./android/updateDesk";
import { moveServerClock, nowSeconds, serverClock } from "./clock";
import { createReminders } from "./notifications/reminders";
import { readRequest } from "./readRequest";
import { createRealtime, isPresence } from "./realtime";
import { createRegulars } from "./regulars/regulars";
import {
  Answer,
  type Call,
  type Handler,
  type Platform,
  Refusal,
  type RouteGroup,
  refuse,
  signedIn,
} from "./routeGroup";
import { createRouter } from "./router";
import { playEarlierSeasons } from "./season/earlierSeasons";
import { createSeasons } from "./season/seasons";

export interface PlatformServer {
  request(request: IncomingMessage, response: ServerResponse): Promise<void>;
  upgrade(request: IncomingMessage, socket: Duplex, head: Buffer): void;
  /** Adds the accounts that the server plays, and the results of earlier seasons. */
  populate(): void;
  close(): void;
}

/**
 * Called once, while the server is being created. A maker may keep the platform for later, but
 * must not run calls yet.
 */
type GroupMaker = (platform: Platform) => RouteGroup;

/**
 * Vite turns this into static imports when it transforms the file, so a new file in `routes/` with
 * a default export is picked up without being registered here. Tests beside the routes are left
 * out.
 */
const ROUTE_FILES = import.meta.glob<GroupMaker>(["./routes/*.ts", "!./routes/*.test.ts"], {
  eager: true,
  import: "default",
});

/** Defaults for calls from inside this process. */
const INTERNAL = { query: new URLSearchParams(), headers: {}, raw: Buffer.alloc(0) };

/**
 * Matches the IPv6 loopback address, addresses that start with 127, and the same in the mapped
 * form that a dual-stack socket reports, such as ::ffff:127.0.0.1.
 */
const LOOPBACK = /^(::1$|::ffff:127\.|127\.)/;

/** `more` are additional route groups for tests. */
export function createPlatformServer(more: readonly GroupMaker[] = []): PlatformServer {
  // Keyed by the maker function itself, so those who ask with the same function share one part,
  // made on first use.
  const parts = new Map<unknown, unknown>();
  const realtime = createRealtime(buildSettings.realtime.key);
  const platform: Platform = {
    part(make) {
      // The part is stored only after its maker returns. Two parts that ask for each other while
      // being made would therefore recurse without end.
      if (!parts.has(make)) parts.set(make, make(platform));
      return parts.get(make) as ReturnType<typeof make>;
    },
    publish: realtime.publish,
    listen: realtime.listen,
    // Runs a route without HTTP, by a name such as "GET /x". Only the body of an `Answer` is
    // returned, not its status. An unknown name rejects with the 404 refusal.
    async call(session, name, body = {}) {
      const given = await run(calls.find(name), { ...INTERNAL, body, session });
      return given instanceof Answer ? given.body : given;
    },
    attend: (channel, { publicId }, info) =>
      realtime.attend(channel, { user_id: publicId, user_info: info }),
    expel: realtime.expel,
    // Later requests with the token find no session. The connections closed are those that
    // `enterChannel` noted in the session.
    endSession(session) {
      platform.part(createAccounts).sessions.delete(session.token);
      realtime.cut(session.sockets);
    },
    serves: (call) => calls.has(call),
  };
  const makers = [...Object.values(ROUTE_FILES), ...more];
  // `call` and `serves` read `calls`, which is assigned on the next line, so makers must not use
  // them before this has finished.
  const groups = makers.map((makeGroup) => makeGroup(platform));
  const calls = createRouter(groups.map((group) => group.calls));
  const controls = createRouter([...groups.map((group) => group.controls), serverControls()]);
  const files = createRouter(groups.map((group) => group.files));
  const channels = createRouter(groups.map((group) => group.channels));
  // In milliseconds of real time, not of the server clock, so moving that clock doesn't shorten an
  // outage. Zero means reachable.
  let downUntil = 0;

  /** Controls for tests: the clock, and whether the server can be reached. */
  function serverControls(): Record<string, Handler> {
    return {
      "POST /clock": ({ query }) => {
        // Must come before the reviews, which are there to act on the new time.
        moveServerClock(Number(query.get("seconds")));
        platform.part(createSeasons).review();
        platform.part(createReminders).review();
      },
      "POST /down": ({ query }) => {
        // With `seconds=5` the outage ends 5000 ms from now. Without the parameter it lasts until
        // "POST /up".
        downUntil = Date.now() + Number(query.get("seconds") ?? Number.POSITIVE_INFINITY) * 1000;
        // `isDown` only turns away new requests and connections, so the open ones are closed here.
        realtime.drop();
      },
      "POST /up": () => {
        downUntil = 0;
      },
    };
  }

  // Answers the client library's request to enter a channel. The channel's rule returns false to
  // refuse, true to admit, or an object that the other members see as `user_info`. A channel
  // without a rule is refused.
  const enterChannel: Handler = (call) => {
    const { account, sockets } = signedIn(call);
    const { socket_id: socketId, channel_name: channel } = call.body;
    if (typeof socketId !== "string" || typeof channel !== "string") refuse(422, {});
    const rule = channels.find(channel);
    const answer = rule?.target(account, rule.params) ?? false;
    if (!answer) refuse(403, { message: "Forbidden" });
    // Lets `endSession` find and close this connection later.
    sockets.add(socketId);
    if (!isPresence(channel)) return realtime.authorise(socketId, channel);
    const info = answer === true ? {} : answer;
    return realtime.authorise(socketId, channel, { user_id: account.publicId, user_info: info });
  };

  // Splits "/api/x/7" into the base "api" and the rest "/x/7", then looks for "GET /x/7" among the
  // calls. The base `__platform` has no entry in `routers`, so it falls through to the controls.
  function handlerOf(method: string, path: string) {
    if (path === "/broadcasting/auth") return { target: enterChannel, params: {} };
    const [, base, rest] = /^\/(api|storage|__platform)(\/.*)$/.exec(path) ?? [];
    const routers = { api: calls, storage: files };
    return (routers[base as keyof typeof routers] ?? controls).find(`${method} ${rest}`);
  }

  // Returns null instead of refusing when no session has the token, so that routes can work
  // without sign-in. A handler that needs an account must check for it.
  function sessionOf({ headers }: IncomingMessage): Session | null {
    const token = /^Bearer ([\w|]+)$/.exec(headers.authorization ?? "")?.[1] ?? "";
    const session = platform.part(createAccounts).sessions.get(token) ?? null;
    if (session) session.lastUsedAt = nowSeconds();
    return session;
  }

  async function run(
    found: ReturnType<typeof calls.find>,
    call: Omit<Call, "params">,
  ): Promise<unknown> {
    // Both HTTP requests and `platform.call` pass through here, so an unknown route is refused in
    // the same way for both.
    if (!found) refuse(404, { message: "Not Found" });
    return found.target({ ...call, params: found.params });
  }

  async function answer(request: IncomingMessage): Promise<unknown> {
    // The request holds only a path, and `URL` needs a full address. The host given here has no
    // effect on the result.
    const { pathname, searchParams } = new URL(request.url ?? "/", "http://localhost");
    const { body, raw } = await readRequest(request);
    const method = request.method ?? "GET";
    // The check expects paths as the application names them, "/x" instead of "/api/x". It comes
    // before the session lookup and the handler, so a refused call has had no effect on either.
    if (joinsPlay(method, pathname.replace(/^\/api/, ""), body)) {
      mustBeNewEnough(platform.part(createUpdateDesk), request);
    }
    return run(handlerOf(method, pathname), {
      query: searchParams,
      headers: request.headers,
      body,
      raw,
      session: sessionOf(request),
    });
  }

  // Controls stay reachable during an outage, because otherwise "POST /up" could not end it.
  const isDown = (request: IncomingMessage) =>
    Date.now() < downUntil && !request.url?.startsWith("/__platform/");

  return {
    async request(request, response) {
      if (isDown(request)) {
        // Closing without a response looks like a network failure to the client, not like an error
        // status.
        request.socket.destroy();
        return;
      }
      try {
        if (!isLocal(request)) refuse(403, { message: "Only this machine may call" });
        const given = await answer(request);
        // Handlers may return a plain value, which is sent with status 200, or an `Answer` to
        // choose the status. A handler that returns nothing ends up as 204 in `send`.
        const { status, body } = given instanceof Answer ? given : new Answer(200, given);
        send(request, response, status, body);
      } catch (error) {
        // The client has gone, so a response could not reach it.
        if (request.socket.destroyed) return;
        const refusal = error instanceof Refusal ? error : fault(request, error);
        // The header takes whole seconds. Rounding up, 0.4 becomes 1, so that the client doesn't
        // come back too early.
        if (refusal.retryAfter) response.setHeader("Retry-After", Math.ceil(refusal.retryAfter));
        send(request, response, refusal.status, refusal.body);
      }
    },
    upgrade(request, socket, head) {
      if (isLocal(request) && !isDown(request)) realtime.upgrade(request, socket, head);
      else socket.destroy();
    },
    populate() {
      playEarlierSeasons(platform);
      platform.part(createRegulars).start();
    },
    close: realtime.drop,
  };
}

/**
 * Sign-in codes are part of the responses, so other machines may not call, whatever address the
 * host server listens on.
 */
function isLocal({ socket }: IncomingMessage): boolean {
  // A socket that is already closed has no remote address and counts as not local.
  return LOOPBACK.test(socket.remoteAddress ?? "");
}

function send(
  { headers }: IncomingMessage,
  response: ServerResponse,
  status: number,
  body: unknown,
): void {
  response.setHeader("Cache-Control", "no-store");
  // Node would send the real time. This shows the server clock instead, including moves made with
  // "POST /clock".
  response.setHeader("Date", new Date(serverClock.now()).toUTCString());
  // Pages of another origin can only read headers that are listed here.
  response.setHeader("Access-Control-Expose-Headers", "Date, Retry-After");
  if (body === undefined) {
    response.writeHead(204).end();
    return;
  }
  if (Buffer.isBuffer(body)) {
    // No content type: browsers recognise pictures by their first bytes.
    response.writeHead(status).end(body);
    return;
  }
  const text = JSON.stringify(body);
  // Scrambling comes before compression, so the client must unzip first and then unscramble `p`.
  const sent = headers["x-obf"] === "1" ? JSON.stringify({ p: scrambleBody(text) }) : text;
  const packed = /\bgzip\b/.test(String(headers["accept-encoding"]));
  if (packed) response.setHeader("Content-Encoding", "gzip");
  response.writeHead(status, { "Content-Type": "application/json" });
  response.end(packed ? gzipSync(sent) : sent);
}

/** Doesn't log the request's content, which may contain codes and tokens. */
function fault({ method, url }: IncomingMessage, error: unknown): Refusal {
  console.error(`Platform server: ${method} ${url?.split("?")[0]}`, error);
  return new Refusal(500, { message: "Server Error" });
}
