/*
 * Drives a sign-in by a code sent to a phone or email, or through Google, and a final name step
 * for new accounts. The form holds the visible state, while the session token and the registration
 * mark are shared with the code outside. A code or Google answer passes through `enter`, which
 * stores the token; `complete` then reports the finished session. Existing accounts complete at
 * once, new ones after their name is saved or registered elsewhere. `begin` must be called first,
 * because nothing is reported before it.
 */
import { firstTouchReport, guestFunnel } from "@/account/acquisition/lateFunnel";
import { ensureMe, reloadMe } from "@/account/currentUser";
import { deviceDescriptor } from "@/account/sessions/deviceDescriptor";
import type { GoogleSignIn } from "@/account/sessions/googleSignIn";
import { signOut } from "@/account/sessions/signOut";
import { markSettingsCarry } from "@/account/settings/settingsCarry";
import { lateJourney } from "@/analytics/lateJourney";
import { type Clock, repeat, systemClock } from "@/core/clock";
import { type ApiResult, apiRequest } from "@/core/requests/request";
import { readName } from "@/core/safeTexts";
import { registration } from "@/core/session/registration";
import { sessionToken } from "@/core/session/sessionToken";
import { sessionStore, type TextStore } from "@/core/storage";
import type { Store } from "@/core/store";
import { setProgressScope } from "@/device/checkpoints/scope";
import type { AuthJourney } from "./authJourney";
import { createCodeSignIn } from "./codeSignIn";
import { type CodeReader, createCodeReader } from "./oneTimeCode";
import { createOperations } from "./operations";
import { editPhone } from "./phoneNumber";
import { nameErrorOf } from "./signInError";
import {
  createSignInForm,
  EMPTY_FIELDS,
  NAME_MAX_LENGTH,
  NAME_MIN_LENGTH,
  type SignInFields,
  type SignInMethod,
} from "./signInForm";
import { readWelcome, type Welcome } from "./welcome";

export interface SignInEvents {
  onAuthenticated(): void;
  onSignedOut(): void;
  /** Another session has replaced the one started here. */
  onSessionReplaced?(): void;
}

export interface SignIn {
  state: Pick<Store<SignInFields>, "get" | "subscribe">;
  /** Follows the session and continues an unfinished sign-up. Returns a function that stops. */
  begin(): () => void;
  chooseMethod(method: SignInMethod): void;
  typePhone(text: string): void;
  typeEmail(text: string): void;
  typeCode(text: string): void;
  typeName(text: string): void;
  sendCode(): Promise<void>;
  verifyCode(): Promise<void>;
  saveName(): Promise<void>;
  /** `start` opens the Google popup. */
  signInWithGoogle(start: GoogleSignIn["start"]): Promise<void>;
  /** Returns to the number or address, which is kept. */
  changeTarget(): void;
  switchAccount(): Promise<void>;
}

/** Dependencies, so that tests can replace them. */
export interface SignInWorld {
  request: typeof apiRequest;
  clock: Clock;
  token: Pick<typeof sessionToken, "get" | "set" | "subscribe">;
  registration: Pick<typeof registration, "isRegistered" | "mark" | "subscribe">;
  codeReader: CodeReader;
  tab: TextStore;
  /** Statistics of the attempt. */
  journey?: Pick<AuthJourney, "observe" | "header" | "finish">;
  ensureMe: typeof ensureMe;
  reloadMe: typeof reloadMe;
  signOut(): Promise<boolean>;
}

/**
 * Builds a new code reader for each call. No `journey` is supplied, so the optional calls to it do
 * nothing by default.
 */
export const signInWorld = (): SignInWorld => ({
  request: apiRequest,
  clock: systemClock,
  token: sessionToken,
  registration,
  codeReader: createCodeReader(),
  tab: sessionStore,
  ensureMe,
  reloadMe,
  signOut: () => signOut(),
});

/** Errors after which the Google sign-in must start again. */
const GOOGLE_PROOF_LOST = ["auth.google.expired", "auth.google.retry", "auth.google.conflict"];

export function createSignIn(events: SignInEvents, world = signInWorld()): SignIn {
  const { request, clock, token, registration, codeReader, journey } = world;
  // A session held at creation puts the form in the resuming state until `resume` has looked up
  // its user.
  const form = createSignInForm({ resuming: token.get() !== null });
  const operations = createOperations(form, token.get);
  const code = createCodeSignIn(form, operations, world, {
    auth: false,
    // The chosen method is also the name of the body field: for "phone" the body is `{ phone:
    // target }`, sent to /auth/otp/request.
    sending(target) {
      const { method } = form.get();
      return [
        method === "phone" ? "/auth/otp/request" : "/auth/email/request",
        { [method]: target },
      ];
    },
    checking(code) {
      const { method, target, googleProof } = form.get();
      const entry = { code, ...deviceDescriptor() };
      // With a Google proof, its own fields go along with the code instead of the phone or email.
      if (googleProof) return ["/auth/google/verify-email", { ...googleProof, ...entry }];
      const path = method === "phone" ? "/auth/otp/verify" : "/auth/email/verify";
      return [path, { [method]: target, ...entry }];
    },
    accept(answer) {
      const welcome = readWelcome(answer);
      if (welcome) enter(welcome);
      return welcome !== null;
    },
    // Refusals outside the list, such as a wrong code, keep the proof so that the user can try
    // again.
    refused(key) {
      if (form.get().googleProof && GOOGLE_PROOF_LOST.includes(key)) code.forget();
    },
  });

  // Only without a session; a held one is examined by `resume` once `begin` runs.
  if (token.get() === null) code.resume();

  /** The session started by this form. */
  let ownToken: string | null = null;
  // The last token reported through `onAuthenticated`, so that two paths finishing the same
  // session report it once.
  let completed: string | null = null;
  /** False after the screen has been left: then don't navigate. */
  let followed = false;

  function enter({ token: next, publicId, isNew }: Welcome): void {
    journey?.finish();
    guestFunnel.use(({ trackGuestAuth }) => trackGuestAuth(isNew));
    lateJourney.use((journey) => journey.signIn(isNew));
    // Must come before `token.set`: `sessionChanged` ignores a token equal to `ownToken`, but
    // would otherwise reset the form and lose the name step.
    ownToken = next;
    if (isNew) {
      markSettingsCarry(next);
      firstTouchReport.use(({ markFirstTouchPending }) => markFirstTouchPending(next));
    }
    setProgressScope(next, publicId, isNew);
    form.change({ resuming: false, naming: isNew, name: "", refocus: form.get().refocus + 1 });
    // The mark must be set before the token, because other tabs react to the token.
    if (!isNew) registration.mark(next);
    token.set(next);
    if (!isNew) complete(next);
  }

  /** Pass `reread` if the cached user may be outdated. */
  function complete(finished: string, reread = false): void {
    // Stops when the screen is not followed, when the token has changed since the caller read it,
    // or when this session was already reported.
    if (!followed || finished !== token.get() || finished === completed) return;
    completed = finished;
    // Not awaited, so `onAuthenticated` is called while the user is still being reloaded.
    if (reread) void world.reloadMe({ afterChange: true });
    events.onAuthenticated();
  }

  // Decides how far a session not started here has got: a registration mark or a chosen name
  // completes it, and a user without a name goes to the name step. If no user comes back, only the
  // resuming state ends.
  async function resume(): Promise<void> {
    const held = token.get();
    if (held === null || held === ownToken) return;
    const { me } = await world.ensureMe();
    // The token may have changed during the wait, and the answer would then belong to another
    // session.
    if (token.get() !== held || held === ownToken) return;
    form.change({ resuming: false });
    if (registration.isRegistered(held)) complete(held, true);
    else if (me?.nameChosen) complete(held);
    else if (me) form.change({ naming: true });
  }

  // Resets the form for a token set elsewhere. A null token while no own session exists resets
  // too, but without the replaced event.
  function sessionChanged(next: string | null): void {
    if (form.get().switchingAccount || (next !== null && next === ownToken)) return;
    if (next !== ownToken) events.onSessionReplaced?.();
    startOver();
    void resume();
  }

  function dropOperation(): void {
    codeReader.cancel();
    operations.drop();
  }

  function startOver(): void {
    dropOperation();
    code.forget();
    ownToken = null;
    // Clears the typed fields as well, unlike `changeTarget`.
    form.set({ ...EMPTY_FIELDS, resuming: token.get() !== null });
  }

  async function saveName(): Promise<void> {
    const held = token.get();
    if (operations.isRunning() || held === null) return;
    // The name step may have been finished elsewhere meanwhile; then no second request is sent.
    if (registration.isRegistered(held)) return complete(held, true);
    const name = readName(form.get().name);
    // Spreading counts code points, so a character stored as two UTF-16 units counts as one.
    const { length } = [...name];
    if (length < NAME_MIN_LENGTH || length > NAME_MAX_LENGTH) {
      const key = length === 0 ? "auth.identity.nameRequired" : "auth.identity.nameInvalid";
      return form.fail({ where: "name", key });
    }
    await operations.run(async (isCurrent) => {
      const body = { name, onboarding: true };
      const result: ApiResult = await request("/me/profile", { method: "PATCH", body });
      if (!isCurrent()) return;
      if (!result.ok) return form.fail(nameErrorOf(result));
      // Marking can already complete the session through the subscription in `begin`; the call
      // below then returns early because of `completed`.
      registration.mark(held);
      complete(held, true);
    });
  }

  // Judges the result by the token, not by what `signOut` returns. Null resets the form and
  // reports the sign-out, a different token is handled as a session change, and an unchanged one
  // leaves the form as it is.
  async function switchAccount(): Promise<void> {
    const held = token.get();
    if (operations.isRunning()) return;
    // While this is set, `sessionChanged` ignores token changes. It must be cleared before the
    // direct call below, which would otherwise return at once.
    form.change({ switchingAccount: true });
    await operations.run(async () => void (await world.signOut()));
    form.change({ switchingAccount: false });
    if (token.get() === null) {
      startOver();
      if (followed) events.onSignedOut();
    } else if (token.get() !== held) {
      sessionChanged(token.get());
    }
  }

  return {
    state: form,
    begin() {
      // Set before `resume`, since `complete` does nothing without it.
      followed = true;
      const stops = [
        token.subscribe(sessionChanged),
        registration.subscribe(() => {
          const held = token.get();
          if (held && form.get().naming && registration.isRegistered(held)) complete(held, true);
        }),
        repeat(clock, 1000, code.tick),
      ];
      void resume();
      return () => {
        // A lookup still running in `resume` can finish after this, but no longer navigates.
        followed = false;
        for (const stop of stops) stop();
        dropOperation();
      };
    },
    chooseMethod(method) {
      journey?.observe(method);
      dropOperation();
      // The waiting time belongs to the other method.
      code.forget();
      // A counter rather than a flag: going from 3 to 4 is a change even if focus was requested
      // just before.
      form.change({ method, refocus: form.get().refocus + 1 });
    },
    typePhone: (text) => form.change({ phone: editPhone(form.get().phone, text), error: null }),
    // A Google proof came with one particular address, so editing the address drops it and the
    // ordinary email paths apply again.
    typeEmail: (email) => form.change({ email, error: null, googleProof: null }),
    typeCode: code.type,
    typeName: (name) => form.change({ name, error: null }),
    sendCode: code.send,
    verifyCode: code.verify,
    saveName,
    // `start` reports back in one of two ways: `verified` brings a session, while `proof` moves
    // the form to the email method with Google's address filled in. Both are ignored once the
    // operation is no longer current.
    async signInWithGoogle(start) {
      if (operations.isRunning()) return;
      codeReader.cancel();
      journey?.observe("google");
      await operations.run((isCurrent) =>
        start({
          journey,
          verified(answer) {
            const welcome = isCurrent() && readWelcome(answer);
            if (welcome) enter(welcome);
          },
          proof(googleProof, email) {
            if (!isCurrent()) return;
            // Comes before the change, so that forgetting the old code cannot clear the new proof.
            code.forget();
            form.change({ method: "email", email, googleProof });
          },
        }),
      );
    },
    changeTarget() {
      dropOperation();
      code.forget();
      form.change({ refocus: form.get().refocus + 1 });
    },
    switchAccount,
  };
}
