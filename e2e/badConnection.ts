import type { Page, Route, WebSocketRoute } from "playwright-core";

/*
 * Simulates a bad connection between the page and the server, for any screen and any game. `FAULTS`
 * lists what can happen to a move, `simulateConnection` installs the simulation.
 */

type RequestHandler = (route: Route) => Promise<void>;
/** Handles a message of the live channel; `deliver` passes it to the page. */
type MessageHandler = (message: string, deliver: (message: string) => void) => void;

export interface Fault {
  /** `requests` applies to all requests, `moves` only to moves. */
  requests?: RequestHandler;
  moves?: RequestHandler;
  events?: MessageHandler;
  /** The live channel is closed and can't reconnect. */
  isCut?: boolean;
  /** Whose connection has the fault; by default that of the player who moves. */
  at?: "rival";
  /** Duration after the move. */
  ms: number;
}

export interface Connection {
  /** Milliseconds in each direction, for requests and events. */
  delayMs: number;
  startFault(fault: Fault): void;
  /** Ends the fault: unanswered requests fail, and delayed ones arrive. */
  endFault(): Promise<void>;
}

const wait = (ms: number) => new Promise<void>((done) => setTimeout(done, ms));

const travels =
  (thereMs: number, backMs: number): RequestHandler =>
  async (route) => {
    await wait(thereMs);
    const response = await route.fetch();
    await wait(backMs);
    await route.fulfill({ response });
  };
const answers =
  (status: number): RequestHandler =>
  (route) =>
    route.fulfill({ status, json: {} });
const breaksOff: RequestHandler = async (route) => {
  await route.fetch();
  await route.abort();
};
const isRefused: RequestHandler = (route) => route.abort("connectionrefused");
const hangs: RequestHandler = async () => {};
const losesAnswer: RequestHandler = async (route) => void (await route.fetch());
const isSilent: MessageHandler = () => {};

/** Keyed by a description for the test's output. */
export const FAULTS: Readonly<Record<string, Fault>> = {
  none: { ms: 500 },
  "answers 0.3 s late": { requests: travels(150, 150), ms: 500 },
  "answers 2.5 s late": { requests: travels(1250, 1250), ms: 3000 },
  "one answer 7.5 s late": { moves: travels(0, 7500), ms: 8000 },
  "all answers 7 s late": { requests: travels(0, 7000), ms: 8000 },
  "request 6 s late": { moves: travels(6000, 0), ms: 6500 },
  "answer lost": { moves: losesAnswer, ms: 5000 },
  "answer lost, channel silent": { moves: losesAnswer, events: isSilent, ms: 5000 },
  "broken off": { moves: breaksOff, ms: 500 },
  "status 500": { moves: answers(500), ms: 500 },
  "status 503": { moves: answers(503), ms: 500 },
  "status 429": { moves: answers(429), ms: 500 },
  "connection refused": { requests: isRefused, ms: 1000 },
  "no answer": { requests: hangs, ms: 5000 },
  "channel silent": { events: isSilent, ms: 1000 },
  "rival's channel silent": { events: isSilent, at: "rival", ms: 5000 },
  "channel cut": { isCut: true, ms: 4000 },
  "events twice": { events: (message, deliver) => [deliver(message), deliver(message)], ms: 500 },
  "events in wrong order": {
    events: (message, deliver) => void setTimeout(deliver, 400 * Math.random(), message),
    ms: 1000,
  },
  "half of the events lost": {
    events: (message, deliver) => void (Math.random() < 0.5 && deliver(message)),
    ms: 1000,
  },
  "no network": { requests: isRefused, isCut: true, ms: 4000 },
};

/** Call before the page opens its screen. */
export async function simulateConnection(page: Page): Promise<Connection> {
  const unanswered = new Set<Route>();
  const underWay = new Set<Promise<void>>();
  const sockets = new Set<WebSocketRoute>();
  let fault: Fault | null = null;
  const connection: Connection = {
    delayMs: 0,
    startFault(next) {
      fault = next;
      if (!fault.isCut) return;
      for (const socket of sockets) void socket.close();
      sockets.clear();
    },
    async endFault() {
      fault = null;
      for (const route of unanswered) route.abort().catch(() => {});
      unanswered.clear();
      await Promise.all(underWay);
    },
  };

  await page.route("**/api/**", async (route) => {
    const isMove = new URL(route.request().url()).pathname.endsWith("/moves");
    const fate = (isMove && fault?.moves) || fault?.requests;
    if (fate === hangs || fate === losesAnswer) unanswered.add(route);
    const { delayMs } = connection;
    const usual = isMove || delayMs > 0 ? travels(delayMs, delayMs) : passes;
    // The page may close or abort the request in the meantime.
    const travelling = (fate ?? usual)(route).catch(() => {});
    underWay.add(travelling);
    await travelling;
    underWay.delete(travelling);
  });

  await page.routeWebSocket(/\/app\//, (socket) => {
    if (fault?.isCut) {
      void socket.close();
      return;
    }
    const server = socket.connectToServer();
    sockets.add(socket);
    const later = (run: () => void) =>
      setTimeout(() => sockets.has(socket) && run(), connection.delayMs);
    socket.onMessage((message) => void later(() => server.send(message)));
    socket.onClose(() => {
      sockets.delete(socket);
      void server.close();
    });
    server.onMessage((message) => {
      const deliver = (text: string) => later(() => socket.send(text));
      const events = fault?.events;
      // Messages of the protocol itself are not events of a match. Only `isSilent` drops them too.
      const isNews = !`${message}`.includes('"pusher');
      if (events && (isNews || events === isSilent)) events(`${message}`, deliver);
      else deliver(`${message}`);
    });
  });
  return connection;
}

const passes: RequestHandler = (route) => route.continue();
