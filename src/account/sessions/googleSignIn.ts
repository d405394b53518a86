import { isNumber, isText, where } from "@/core/checks";
import { type Clock, systemClock } from "@/core/clock";
import { API_REACHABLE_EVENT, listenTo } from "@/core/events";
import { isRecord } from "@/core/isRecord";
import { fieldsOf, type Reader, strictReader } from "@/core/reading";
import { buildSettings } from "@/core/requests/buildSettings";
import { type ApiResult, apiRequest } from "@/core/requests/request";
import { sessionToken } from "@/core/session/sessionToken";
import { createStore, patchStore, type Store } from "@/core/store";
import { safeLocaleKey } from "@/i18n/texts";
import { deviceDescriptor } from "./deviceDescriptor";
import type { GoogleReturn } from "./googleReturn";
import { type GoogleFlow, type GoogleWindow, googleFlow } from "./googleWindow";
import { loadRefusalTexts } from "./refusalTexts";

export interface GoogleSignInState {
  /** Whether the server offers Google. `failed`: the request failed. */
  provider: "loading" | "available" | "unavailable" | "failed";
  busy: boolean;
  /** Text key of the last error. */
  error: string | null;
}

/** Identifies a sign-in attempt. `secret` proves that this page has started it. */
export interface GoogleAttempt {
  ticket: string;
  secret: string;
}

/** Statistics of the sign-in. */
interface GoogleJourney {
  observe(method: string, event: string): void;
  header(): string | undefined;
}

/** Callbacks for the possible results. */
export interface GoogleOutcomes {
  verified(answer: unknown): void;
  /** An account with this address exists. A code sent to it proves that it is the player's. */
  proof(attempt: GoogleAttempt, email: string): void;
  journey?: GoogleJourney;
}

export interface GoogleSignIn {
  state: Pick<Store<GoogleSignInState>, "get" | "subscribe">;
  /**
   * Checks whether Google is offered and listens for the popup's return. Returns a function that
   * stops.
   */
  listen(): () => void;
  /**
   * Signs in. Must be called during a press, because it opens a popup. Resolves when the attempt is
   * over.
   */
  start(outcomes: GoogleOutcomes): Promise<void>;
  /** Adds Google to the account of a signed-in player; `authorization` is their recent proof. */
  link(authorization: string, linked: () => void): Promise<void>;
  cancel(): void;
}

/** Dependencies, so that tests can replace them. */
export interface GoogleWorld {
  request: typeof apiRequest;
  token: Pick<typeof sessionToken, "get" | "subscribe">;
  clock: Clock;
  /** How to open Google and get the result; null if unsupported. */
  flow: GoogleFlow | null;
  onReachable(listener: () => void): () => void;
}

const browser = (): GoogleWorld => ({
  request: apiRequest,
  token: sessionToken,
  clock: systemClock,
  flow: googleFlow(buildSettings.siteOrigin),
  onReachable: (listener) => listenTo(window, API_REACHABLE_EVENT, listener),
});

const GOOGLE_ACCOUNTS = "https://accounts.google.com/";
const POLL_SECONDS = 3;
const PROVIDER_WAIT_SECONDS = 5;
/** HTTP statuses after which a request is worth repeating. 0: no response. */
const TEMPORARY_STATUSES = [0, 429, 503];

export function createGoogleSignIn(world: GoogleWorld = browser()): GoogleSignIn {
  const { request, token, clock, flow } = world;
  const state = createStore<GoogleSignInState>({ provider: "loading", busy: false, error: null });
  const change = (next: Partial<GoogleSignInState>) => patchStore(state, next);

  /** The running attempt; results of other attempts are ignored. */
  let attempt: RunningAttempt | null = null;
  const isRunning = (mine: RunningAttempt) => attempt === mine;
  /** Ends the pause between two requests. */
  let wake = () => {};

  function listen(): () => void {
    if (!flow) {
      change({ provider: "unavailable" });
      return () => {};
    }
    const stops = [
      flow.onReturn((returned) => {
        if (!attempt || returned.ticket !== attempt.ticket) return;
        attempt.returned = returned;
        wake();
      }),
      token.subscribe((next) => {
        if (attempt && next !== attempt.owner) end(null);
      }),
      askProvider(flow),
    ];
    return () => {
      for (const stop of stops) stop();
      end(null);
    };
  }

  /**
   * Asks the server whether it offers Google, and once more if that failed and the server is
   * reachable again. Returns a function that stops.
   */
  function askProvider(flow: GoogleFlow): () => void {
    let stopped = false;
    let retryAt: number | null = null;
    let retried = false;

    async function ask(): Promise<void> {
      retryAt = null;
      const answer: ApiResult = await request("/auth/providers", { auth: false });
      if (stopped) return;
      if (answer.ok) {
        change({ provider: flow.offeredBy(answer.data) ? "available" : "unavailable" });
        return;
      }
      change({ provider: "failed" });
      if (retried || !TEMPORARY_STATUSES.includes(answer.status)) return;
      retryAt = clock.now() + Math.max(PROVIDER_WAIT_SECONDS, answer.retryAfter ?? 0) * 1000;
    }

    const stopListening = world.onReachable(() => {
      if (retryAt === null || clock.now() < retryAt) return;
      retried = true;
      void ask();
    });
    void ask();
    return () => {
      stopped = true;
      stopListening();
    };
  }

  function end(error: string | null): void {
    attempt?.abandon();
    attempt = null;
    change({ busy: false, error });
  }

  /** Resolves after the pause, or earlier if there is news. */
  function pause(seconds: number): Promise<void> {
    return new Promise((resolve) => {
      const cancel = clock.after(seconds * 1000, resolve);
      wake = () => {
        cancel();
        resolve();
      };
    });
  }

  async function run(
    basePath: string,
    proof: object,
    finish: (answer: GoogleAnswer) => boolean,
    journey?: GoogleJourney,
  ) {
    if (attempt) return;
    if (!flow || (flow.native && state.get().provider !== "available")) {
      change({ error: "auth.google.unavailable" });
      return;
    }
    const view = flow.open();
    if (!view) {
      journey?.observe("google", "provider_error");
      change({ error: "auth.google.popupBlocked" });
      return;
    }
    let abandon = () => {};
    // Cancelling takes effect immediately, even if a request is still running.
    const abandoned = new Promise<null>((resolve) => {
      abandon = () => resolve(null);
    });
    const mine: RunningAttempt = { owner: token.get(), abandon, journey };
    attempt = mine;
    change({ busy: true, error: null });
    const error = await Promise.race([
      follow(mine, view, basePath, proof, finish).catch(() => "auth.google.unavailable"),
      abandoned,
    ]);
    view.close();
    if (!isRunning(mine)) return;
    const isCanceled = error === "auth.google.canceled";
    if (error) journey?.observe("google", isCanceled ? "canceled" : "provider_error");
    end(error);
  }

  /** Runs the attempt to its end. Returns the text key of the error, or null. */
  async function follow(
    mine: RunningAttempt,
    view: GoogleWindow,
    basePath: string,
    proof: object,
    finish: (answer: GoogleAnswer) => boolean,
  ): Promise<string | null> {
    const auth = mine.owner !== null && basePath !== SIGN_IN;
    const authJourney = mine.journey?.header();
    const begun = await request(`${basePath}/start`, {
      auth,
      ...(authJourney && { authJourney }),
      body: { native: flow?.native ?? false, ...proof },
    });
    if (!isRunning(mine)) return null;
    if (!begun.ok) return errorKeyOf(begun);
    const opened = readStart(begun.data);
    if (!opened) return "auth.google.unavailable";
    const { ticket, secret, expiresIn, url } = opened;
    mine.ticket = ticket;
    const expires = clock.now() + expiresIn * 1000;
    if (view.closed()) return "auth.google.canceled";
    // From here on, `popup.closed` isn't reliable, because Google's pages can isolate themselves.
    view.show(url);

    while (isRunning(mine)) {
      if (clock.now() >= expires) return "auth.google.expired";
      const answer: ApiResult = await request(`${basePath}/result`, {
        auth,
        body: {
          ticket,
          secret,
          ...(mine.returned && { returnProof: mine.returned.proof }),
          ...(basePath === SIGN_IN ? deviceDescriptor() : proof),
        },
      });
      if (!isRunning(mine)) return null;
      const wait = waitOf(answer);
      if (wait !== null) {
        await pause(wait);
        continue;
      }
      if (!answer.ok) return errorKeyOf(answer);
      // Reset the state first, because the callbacks may change the session.
      attempt = null;
      change({ busy: false });
      const done = finish({ ...fieldsOf(answer.data), attempt: { ticket, secret } });
      if (!done) change({ error: "auth.google.unavailable" });
      return null;
    }
    return null;
  }

  return {
    state,
    listen,
    start({ verified, proof, journey }) {
      const finish = ({ attempt, ...answer }: GoogleAnswer) => {
        if (isText(answer.emailProof)) proof(attempt, answer.emailProof);
        else if (isText(answer.token) && isRecord(answer.user)) verified(answer);
        else return false;
        return true;
      };
      return run(SIGN_IN, {}, finish, journey);
    },
    link: (authorization, linked) =>
      run("/me/google", { authorization }, (answer) => {
        if (answer.linked !== true || answer.token) return false;
        linked();
        return true;
      }),
    cancel() {
      attempt?.journey?.observe("google", "canceled");
      end(null);
    },
  };
}

const SIGN_IN = "/auth/google";

interface RunningAttempt {
  /** The session at the start. */
  owner: string | null;
  abandon(): void;
  journey?: GoogleJourney;
  ticket?: string;
  returned?: GoogleReturn;
}

interface GoogleAnswer extends Record<string, unknown> {
  attempt: GoogleAttempt;
}

interface GoogleStart extends GoogleAttempt {
  url: string;
  expiresIn: number;
}

/** Accepts only URLs of Google. */
const readStart: Reader<GoogleStart | null> = strictReader(
  {
    url: where(isText, (url) => url.startsWith(GOOGLE_ACCOUNTS)),
    ticket: isText,
    secret: isText,
    expiresIn: where(isNumber, (seconds) => seconds > 0),
  },
  {},
);

/** Returns the seconds until the next request, or null if the answer is final. */
function waitOf({ ok, status, data, retryAfter }: ApiResult): number | null {
  const { pending, awaitingReturn } = fieldsOf(data);
  if (ok) return pending || awaitingReturn ? POLL_SECONDS : null;
  const isTemporary =
    status === 0 || status === 429 || (status === 503 && retryAfter !== undefined);
  return isTemporary ? Math.max(POLL_SECONDS, retryAfter ?? 0) : null;
}

async function errorKeyOf(answer: ApiResult): Promise<string> {
  const { status, data } = answer;
  await loadRefusalTexts(answer);
  const { error, message } = fieldsOf(data);
  const fallback = status === 0 ? "auth.network" : "auth.google.unavailable";
  return safeLocaleKey(error ?? message, fallback);
}
