/*
 * Tests the flow for adding a sign-in method against a fake server and a clock that the tests move
 * by hand. The helper opens the flow with a typed e-mail address, and each test then sends codes,
 * types them and checks the flow's state or the requests. The usual path is a proof through the
 * account's phone, followed by a code to the new address.
 */
import { beforeAll, expect, test, vi } from "vitest";
import { createManualClock } from "@/core/manualClock";
import type { ApiRequestOptions } from "@/core/requests/request";
import { languageReady } from "@/i18n/language";
import { loadTexts } from "@/i18n/texts";
import { type AddingWorld, createAddSignInWay } from "./addSignInWay";

beforeAll(async () => {
  await languageReady;
  await loadTexts("auth");
});

/**
 * Sets both the lifetime in the server's answer and the time by which a test moves the clock.
 */
const PROOF_SECONDS = 600;

/**
 * A player with a phone number adds an e-mail address. `answers` override successful answers, by
 * path.
 */
function addEmail(answers: Record<string, object> = {}) {
  const clock = createManualClock();
  const sent: [path: string, body: unknown][] = [];
  // Paths that aren't listed here also succeed, with null as their data.
  const good: Record<string, object> = {
    "/me/email/proof": { challenge: "c1", channel: "phone", destinationHint: "0912•••89" },
    "/me/credential-proof/verify": { authorization: "proof", expiresIn: PROOF_SECONDS },
  };
  const onChanged = vi.fn();
  const onClosed = vi.fn();
  const flow = createAddSignInWay(
    { onChanged, onClosed },
    {
      request: (async (path: string, { body }: ApiRequestOptions = {}) => {
        // Recorded before the answer is made, so refused requests are in the list too.
        sent.push([path, body]);
        // An override replaces single keys of the successful answer: { retryAfter: 120 } keeps ok,
        // status and data. An override with data replaces the data as a whole.
        return { ok: true, status: 200, data: good[path] ?? null, ...answers[path] };
      }) as AddingWorld["request"],
      clock,
      token: { get: () => "1|a", subscribe: () => () => {} },
      codeReader: { listen: () => ({ accept() {}, cancel() {} }), cancel() {} },
    },
  );
  flow.begin();
  flow.open("email");
  flow.typeEmail("Sara@example.com");
  // A complete code is verified without a further call. The real timeout of zero lets the chain of
  // promises behind it finish before the test goes on; the manual clock has no part in that.
  const type = async (code: string) => {
    flow.typeCode(code);
    await new Promise((done) => setTimeout(done));
  };
  return { flow, sent, type, clock, onChanged, onClosed };
}

test("sends one code to the account's contact and another to the new address", async () => {
  const { flow, sent, type, onChanged } = addEmail();
  await flow.sendCode();
  expect(flow.adding.get().challenge?.destination).toBe("0912•••89");
  await type("111111");
  // The first code has been accepted, and the flow has already asked for the second one by itself.
  expect(flow.adding.get().challenge).toBeNull();
  await type("222222");
  const email = "sara@example.com";
  expect(sent).toEqual([
    ["/me/email/proof", { email }],
    ["/me/credential-proof/verify", { challenge: "c1", code: "111111" }],
    ["/me/email", { email, authorization: "proof" }],
    ["/me/email/verify", { email, code: "222222", authorization: "proof" }],
  ]);
  expect(onChanged).toHaveBeenCalledOnce();
  // No method is being added any more, which means the flow has finished.
  expect(flow.adding.get().way).toBeNull();
});

test.each([
  ["is taken", { status: 422, data: { error: "auth.email.taken" } }, "auth.email.taken"],
  ["finds no server", { status: 0 }, "auth.network"],
])(
  "an address that %s stays in its field, and the proof stays valid",
  async (_case, answer, key) => {
    // The override affects just the request for the second code, so the proof by phone succeeds
    // first. Status 0 stands for a request that got no response.
    const { flow, type } = addEmail({ "/me/email": { ok: false, data: null, ...answer } });
    await flow.sendCode();
    await type("111111");
    // A null target brings back the contact step, with the address as the player typed it.
    expect(flow.form.get()).toMatchObject({
      target: null,
      email: "Sara@example.com",
      error: { key },
    });
    expect(flow.authorization()).toBe("proof");
  },
);

test("doesn't send an expired proof, but verifies the player again", async () => {
  const { flow, type, sent, clock } = addEmail();
  await flow.sendCode();
  await type("111111");
  // Moves the clock by exactly the lifetime, 600 × 1000 ms, so a proof already counts as expired
  // at that moment.
  await clock.advance(PROOF_SECONDS * 1000);
  await type("222222");
  // The last request is still the one that sent the second code, so typing 222222 sent nothing.
  expect(sent.at(-1)?.[0]).toBe("/me/email");
  expect(flow.form.get()).toMatchObject({ target: null, error: { key: "auth.proof.required" } });
  expect(flow.adding.get()).toMatchObject({ way: "email", proof: null });
});

test.each([
  ["", {}],
  [", also when the server has words for it", { errors: { email: ["It has one."] } }],
])("reloads the account if it has changed meanwhile%s", async (_case, words) => {
  // The words from the server must not turn this into an ordinary field error: both cases expect
  // the flow to end and the account to be reloaded.
  const locked = { ok: false, status: 409, data: { error: "auth.email.locked", ...words } };
  const { flow, onChanged } = addEmail({ "/me/email/proof": locked });
  await flow.sendCode();
  expect(flow.adding.get().way).toBeNull();
  expect(onChanged).toHaveBeenCalledOnce();
});

test("every response can set the delay until the next code", async () => {
  const late = { ok: false, status: 503, data: null, retryAfter: 40 };
  const { flow, type, clock } = addEmail({
    "/me/email/proof": { retryAfter: 120 },
    "/me/credential-proof/verify": late,
  });
  await flow.sendCode();
  expect(flow.form.get().resendIn).toBe(120);
  // Of the 120 seconds, 20 are left. The failed verification then brings a delay of 40, which
  // takes their place, and the typed code remains for another try.
  await clock.advance(100_000);
  await type("111111");
  expect(flow.form.get()).toMatchObject({ resendIn: 40, code: "111111" });
});

test("shows errors about Google above the form, because it has no field", async () => {
  const { flow, onClosed } = addEmail({
    "/me/google/proof": { ok: false, status: 429, data: null },
  });
  // Opening the Google way replaces the e-mail way that the helper has opened.
  flow.open("google", "sara@example.com");
  await flow.sendCode();
  expect(flow.form.get().error).toEqual({ where: "form", key: "auth.otp.throttled" });
  // Forgets earlier calls, so that the count below covers just this close.
  onClosed.mockClear();
  flow.close();
  expect(onClosed).toHaveBeenCalledOnce();
});
