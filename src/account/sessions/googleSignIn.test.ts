/*
 * Drives the Google sign-in in an artificial world with a manual clock, a scripted server, one
 * popup and listeners that the tests notify themselves. Each `createScene` call builds a separate
 * world, whose `answers` and `popup` a test may change before `start`. The promise of `start`
 * settles when the attempt is over, so a test that acts in between keeps the promise, moves the
 * clock and awaits it last. The table at the end checks the address parser alone.
 */
import { describe, expect, it, vi } from "vitest";
import { createManualClock } from "@/core/manualClock";
import type { ApiRequestOptions, ApiResult } from "@/core/requests/request";
import { createListeners } from "@/core/store";
import { languageReady } from "@/i18n/language";
import { loadTexts } from "@/i18n/texts";
import { type GoogleReturn, parseGoogleReturnUrl } from "./googleReturn";
import { createGoogleSignIn, type GoogleWorld } from "./googleSignIn";

const TICKET = "0b0f6c1e-9a54-4c3b-8d21-5e7f90a1b2c3";
/**
 * 64 lower-case hex digits, the exact form that the parser demands.
 */
const PROOF = "ab".repeat(32);
const ORIGIN = "https://tarnivo.example";
const WELCOME = { token: "7|secret", user: { publicId: "AB12CD" } };

/** A server that accepts only the right proof, and a browser with one popup. */
function createScene({ url = "https://accounts.google.com/o/oauth2/v2/auth" } = {}) {
  const clock = createManualClock();
  const returns = createListeners<GoogleReturn>();
  const sessions = createListeners<string | null>();
  const popup = { show: vi.fn(), closed: () => false, close: vi.fn() };
  // Looked up by path at each request, so a test can replace an entry after the scene has been
  // built.
  const answers: Record<string, (body: Record<string, unknown>) => Partial<ApiResult>> = {
    "/auth/providers": () => ({ data: { google: true } }),
    "/auth/google/start": () => ({
      data: { ticket: TICKET, secret: "ours", expiresIn: 600, url },
    }),
    "/auth/google/result": (body) => ({
      data: body.returnProof === PROOF ? WELCOME : { awaitingReturn: true },
    }),
  };
  // An answer's own fields override the defaults, so `ok: false` with a status makes a failure. A
  // path without an entry succeeds without data.
  const request = vi.fn(async (path: string, { body }: ApiRequestOptions = {}) => ({
    ok: true,
    status: 200,
    ...answers[path]?.(body as Record<string, unknown>),
  }));
  let token: string | null = null;
  const google = createGoogleSignIn({
    request: request as GoogleWorld["request"],
    token: { get: () => token, subscribe: sessions.add },
    clock,
    flow: {
      native: false,
      offeredBy: () => true,
      open: () => popup,
      onReturn: returns.add,
    },
    // Never calls back, and returns an unsubscribe function that does nothing.
    onReachable: () => () => {},
  });
  google.listen();
  const outcomes = { verified: vi.fn(), proof: vi.fn() };
  const signInElsewhere = () => {
    // Set before notifying, so that a listener that calls `get` already sees the new token.
    token = "8|other";
    sessions.notify(token);
  };
  return { clock, google, popup, answers, returns, outcomes, signInElsewhere, request };
}

describe("signing in with Google", () => {
  it("passes on the returning window's proof, but only for its own attempt", async () => {
    const { clock, google, popup, returns, outcomes } = createScene();
    // Not awaited yet, because the attempt can't finish before the proof arrives below.
    const over = google.start(outcomes);
    await clock.advance(3000);
    // Google's page isolates itself, which looks like a closed popup.
    popup.closed = () => true;
    // Only the first "0b" is replaced, which gives a well-formed ticket of another attempt. The
    // proof is the right one and the server checks nothing else, so the ticket comparison alone
    // must stop it.
    returns.notify({ ticket: TICKET.replace("0b", "ff"), proof: PROOF });
    await clock.advance(3000);
    expect(outcomes.verified).not.toHaveBeenCalled();
    returns.notify({ ticket: TICKET, proof: PROOF });
    await over;
    // Exactly once, although the clock has moved on several times during the attempt.
    expect(outcomes.verified).toHaveBeenCalledExactlyOnceWith(WELCOME);
    expect(popup.close).toHaveBeenCalled();
    expect(google.state.get()).toMatchObject({ busy: false, error: null });
  });

  it("asks for a code if the address already has an account", async () => {
    const { google, answers, outcomes } = createScene();
    answers["/auth/google/result"] = () => ({ data: { emailProof: "sara@example.ir" } });
    await google.start(outcomes);
    // The ticket and secret come from the start answer; the callback receives them along with the
    // address that needs the code.
    const attempt = { ticket: TICKET, secret: "ours" };
    expect(outcomes.proof).toHaveBeenCalledExactlyOnceWith(attempt, "sara@example.ir");
  });

  it("opens only Google's addresses", async () => {
    // The host merely begins with "accounts.google.com", so a comparison of the address's first
    // characters would accept it.
    const { google, popup, outcomes } = createScene({
      url: "https://accounts.google.com.evil.example/",
    });
    await google.start(outcomes);
    expect(popup.show).not.toHaveBeenCalled();
    expect(google.state.get().error).toBe("auth.google.unavailable");
  });

  it("reports why it ended", async () => {
    await languageReady;
    await loadTexts("auth");
    const closed = createScene();
    // Closed from the start, and no proof ever arrives. The attempt ends without the clock being
    // moved.
    closed.popup.closed = () => true;
    await closed.google.start(closed.outcomes);
    expect(closed.google.state.get().error).toBe("auth.google.canceled");

    const refused = createScene();
    refused.answers["/auth/google/result"] = () => ({
      ok: false,
      status: 409,
      data: { error: "auth.google.conflict" },
    });
    await refused.google.start(refused.outcomes);
    expect(refused.google.state.get().error).toBe("auth.google.conflict");

    const blocked = createScene();
    // Here the text key comes in `message` instead of `error`, and it must be reported just the
    // same.
    blocked.answers["/auth/google/result"] = () => ({
      ok: false,
      status: 403,
      data: { message: "sanctions.blocked.suspend" },
    });
    await blocked.google.start(blocked.outcomes);
    expect(blocked.google.state.get().error).toBe("sanctions.blocked.suspend");

    const late = createScene();
    const over = late.google.start(late.outcomes);
    // The start answer allows 600 seconds, and 600 × 1000 ms uses them up. The popup stays open,
    // so only the time limit can end this attempt.
    await late.clock.advance(600_000);
    await over;
    expect(late.google.state.get().error).toBe("auth.google.expired");
  });

  it("stops when it is cancelled or the player signs in another way", async () => {
    for (const stop of ["signInElsewhere", "cancel"] as const) {
      const { clock, google, returns, outcomes, signInElsewhere } = createScene();
      const over = google.start(outcomes);
      await clock.advance(3000);
      if (stop === "cancel") google.cancel();
      else signInElsewhere();
      // This return would complete a running attempt; after the stop it must have no effect.
      returns.notify({ ticket: TICKET, proof: PROOF });
      await over;
      expect(outcomes.verified).not.toHaveBeenCalled();
      // Stopping is not a failure, so no error is left behind.
      expect(google.state.get()).toMatchObject({ busy: false, error: null });
    }
  });
});

it("ends at once when cancelled, however slow the server is", async () => {
  const { google, request, outcomes, popup } = createScene();
  // No request is ever answered, so only `cancel` can settle the promise of `start`.
  request.mockReturnValue(new Promise(() => {}));
  const over = google.start(outcomes);
  google.cancel();
  await over;
  // The popup is closed although the server never sent an address for it, so it must have been
  // opened before the first answer.
  expect(popup.close).toHaveBeenCalled();
});

// Extra fields in the fragment are allowed, but a query, an upper-case proof, another origin or an
// empty fragment is refused. "nowhere" makes the URL constructor throw, which the parser turns
// into null.
it.each([
  [`${ORIGIN}/auth/google-return#ticket=${TICKET}&proof=${PROOF}&x=1`, true],
  [`${ORIGIN}/auth/google-return?x=1#ticket=${TICKET}&proof=${PROOF}`, false],
  [`${ORIGIN}/auth/google-return#ticket=${TICKET}&proof=${PROOF.toUpperCase()}`, false],
  [`https://other.example/auth/google-return#ticket=${TICKET}&proof=${PROOF}`, false],
  [`${ORIGIN}/auth/google-return`, false],
  ["nowhere", false],
])("%s", (address, isReturn) => {
  const proof = isReturn ? { ticket: TICKET, proof: PROOF } : null;
  // `toEqual` also shows that the extra `x` isn't carried into the result.
  expect(parseGoogleReturnUrl(address, ORIGIN)).toEqual(proof);
});
