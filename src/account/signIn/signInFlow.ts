import { ensureMe, reloadMe } from "@/account/currentUser";
import { deviceDescriptor } from "@/account/sessions/deviceDescriptor";
import type { GoogleAttempt, GoogleSignIn } from "@/account/sessions/googleSignIn";
import { signOut } from "@/account/sessions/signOut";
import { markSettingsCarry } from "@/account/settings/settingsCarry";
import { type Clock, repeat, systemClock } from "@/core/clock";
import { isRecord } from "@/core/isRecord";
import { registration } from "@/core/registration";
import { type ApiResult, apiRequest } from "@/core/request";
import { sessionToken } from "@/core/sessionToken";
import { createStore, type Store } from "@/core/store";
import { safeLocaleKey } from "@/i18n/texts";
import { setProgressScope } from "@/runtime/checkpoints/scope";
import { CODE_LENGTH, type CodeReader, createCodeReader, type Listening } from "./oneTimeCode";
import { digitsOnly, editPhone, normalizeMobile } from "./phoneNumber";
import { fieldError, type SignInError, signInErrorOf } from "./signInError";

export type SignInMethod = "phone" | "email";
/** `target`: where to send the code; `code`: the code; `name`: what a new player is called. */
export type SignInStep = "target" | "code" | "name";

export interface SignInState {
  method: SignInMethod;
  /** The digits typed so far. */
  phone: string;
  email: string;
  /** The number or address that the code went to. */
  target: string | null;
  code: string;
  /** The code itself, where the server is one for development. */
  devCode: string | null;
  /** The code is too old to be taken. */
  expired: boolean;
  /** Seconds until another code may be sent. */
  resendIn: number;
  /** Signed in, but without a name yet. */
  naming: boolean;
  name: string;
  /** Google's address has an account: the code to it links the two. */
  googleProof: GoogleAttempt | null;
  error: SignInError | null;
  busy: boolean;
  switchingAccount: boolean;
  /** Looking whom the session belongs to that was here before. */
  resuming: boolean;
  /** Raised whenever the field on the screen should take the focus again. */
  refocus: number;
}

export function signInStepOf({ naming, target }: SignInState): SignInStep {
  if (naming) return "name";
  return target === null ? "target" : "code";
}

export interface SignInEvents {
  onAuthenticated(): void;
  onSignedOut(): void;
  /** Another session took the place of the one that was begun here. */
  onSessionReplaced?(): void;
}

export interface SignInFlow {
  state: Pick<Store<SignInState>, "get" | "subscribe">;
  /** Follows the session and takes up one that is not finished; answers how to stop. */
  begin(): () => void;
  chooseMethod(method: SignInMethod): void;
  typePhone(text: string): void;
  typeEmail(text: string): void;
  typeCode(text: string): void;
  typeName(text: string): void;
  sendCode(): Promise<void>;
  verifyCode(): Promise<void>;
  saveName(): Promise<void>;
  /** Signs in with Google instead; `start` opens its window. */
  signInWithGoogle(start: GoogleSignIn["start"]): Promise<void>;
  /** Back to the number or address, which stays as it was typed. */
  changeTarget(): void;
  switchAccount(): Promise<void>;
}

/** What signing in touches outside itself. */
export interface SignInWorld {
  request: typeof apiRequest;
  clock: Clock;
  token: Pick<typeof sessionToken, "get" | "set" | "subscribe">;
  registration: Pick<typeof registration, "isRegistered" | "mark" | "subscribe">;
  codeReader: CodeReader;
  ensureMe: typeof ensureMe;
  reloadMe: typeof reloadMe;
  signOut(): Promise<boolean>;
}

const browser = (): SignInWorld => ({
  request: apiRequest,
  clock: systemClock,
  token: sessionToken,
  registration,
  codeReader: createCodeReader(),
  ensureMe,
  reloadMe,
  signOut: () => signOut(),
});

const RESEND_WAIT_SECONDS = 60;
export const NAME_MIN_LENGTH = 2;
export const NAME_MAX_LENGTH = 30;
const EMAIL = /^\S+@\S+\.\S+$/;

/** What belongs to one code that was sent. */
const NO_CODE = {
  target: null,
  code: "",
  devCode: null,
  expired: false,
  resendIn: 0,
  googleProof: null,
  error: null,
} satisfies Partial<SignInState>;

const START: SignInState = {
  ...NO_CODE,
  method: "phone",
  phone: "",
  email: "",
  naming: false,
  name: "",
  busy: false,
  switchingAccount: false,
  resuming: false,
  refocus: 0,
};

/** Google's sign-in cannot go on with this attempt: it begins anew. */
const PROOF_LOST = ["auth.google.expired", "auth.google.retry", "auth.google.conflict"];

export function createSignInFlow(events: SignInEvents, world = browser()): SignInFlow {
  const { request, clock, token, registration, codeReader } = world;
  const state = createStore<SignInState>({ ...START, resuming: token.get() !== null });
  const change = (next: Partial<SignInState>) => state.set({ ...state.get(), ...next });

  let resendAt = 0;
  /** When the code ends; 0 when the server did not say. */
  let expiresAt = 0;
  /** Sent already: a refused code is not sent again by itself. */
  let lastSubmitted = "";
  /** The session that was begun here. */
  let ownToken: string | null = null;
  let completed: string | null = null;

  /** The screen stands: nobody is led on from one that they have left. */
  let followed = false;

  /** Names the operation under way; what an older one brings is dropped. */
  let generation = 0;
  let running = false;

  function startOperation() {
    generation += 1;
    running = true;
    const mine = generation;
    const owner = token.get();
    change({ busy: true, error: null });
    return {
      isCurrent: () => mine === generation && owner === token.get(),
      finish() {
        if (mine !== generation) return;
        running = false;
        change({ busy: false });
      },
    };
  }

  function dropOperation(): void {
    generation += 1;
    running = false;
    codeReader.cancel();
    change({ busy: false });
  }

  /** Runs one operation; whatever is thrown in it counts as a broken connection. */
  async function operate(run: (isCurrent: () => boolean) => Promise<void>): Promise<void> {
    const { isCurrent, finish } = startOperation();
    try {
      await run(isCurrent);
    } catch {
      if (isCurrent()) fail({ where: "form", key: "auth.network" });
    } finally {
      finish();
    }
  }

  function fail(error: SignInError): void {
    change({ error, refocus: state.get().refocus + 1 });
  }

  function forgetCode(): void {
    resendAt = 0;
    expiresAt = 0;
    lastSubmitted = "";
    change(NO_CODE);
  }

  function waitToResend(seconds: number): void {
    resendAt = clock.now() + seconds * 1000;
    tick();
  }

  function tick(): void {
    const { resendIn, expired, error } = state.get();
    const seconds = Math.max(0, Math.ceil((resendAt - clock.now()) / 1000));
    const isOver = expiresAt > 0 && clock.now() >= expiresAt;
    if (seconds === resendIn && isOver === expired) return;
    const outdated = isOver && !expired && error?.where === "code";
    change({ resendIn: seconds, expired: isOver, error: outdated ? null : error });
  }

  /** Where a code is to be sent, as the server takes it; null when that is no number or address. */
  function readTarget(): string | null {
    const { method, phone, email } = state.get();
    if (method === "phone") return normalizeMobile(phone);
    const address = email.trim().toLowerCase();
    return EMAIL.test(address) ? address : null;
  }

  async function sendCode(): Promise<void> {
    const { method, resuming, resendIn } = state.get();
    // The keyboard sends too, also while the button on the screen is disabled.
    if (running || resuming || resendIn > 0) return;
    const target = readTarget();
    if (target === null) return fail({ where: method, key: `auth.${method}.invalid` });
    let listening: Listening | null = null;
    await operate(async (isCurrent) => {
      if (method === "phone") {
        listening = codeReader.listen((code) => {
          if (isCurrent() && state.get().code === "") takeCode(code);
        });
      }
      const path = method === "phone" ? "/auth/otp/request" : "/auth/email/request";
      const result: ApiResult = await request(path, { auth: false, body: { [method]: target } });
      if (!isCurrent()) return;
      if (!result.ok) {
        codeReader.cancel();
        if (result.status === 429 && result.retryAfter) waitToResend(result.retryAfter);
        return fail(signInErrorOf(result, askedNow(false)));
      }
      const { dev_code: devCode, expiresIn } = isRecord(result.data) ? result.data : {};
      lastSubmitted = "";
      expiresAt = isDuration(expiresIn) ? clock.now() + expiresIn * 1000 : 0;
      change({
        target,
        code: "",
        expired: false,
        devCode: typeof devCode === "string" ? devCode : null,
        refocus: state.get().refocus + 1,
      });
      waitToResend(RESEND_WAIT_SECONDS);
    });
    // Only now: a code that is there already goes straight on to the server.
    (listening as Listening | null)?.accept();
  }

  function askedNow(verifying: boolean) {
    const { method, target } = state.get();
    return { verifying, method, field: target === null ? method : ("code" as const) };
  }

  /** A full code is sent by itself, once. */
  function takeCode(code: string): void {
    const { error } = state.get();
    change({ code, error: error?.where === "code" ? null : error });
    const { expired, target, naming } = state.get();
    const isFull = code.length === CODE_LENGTH && target !== null && !naming;
    if (isFull && !expired && !running && code !== lastSubmitted) void verifyCode();
  }

  async function verifyCode(): Promise<void> {
    if (running) return;
    codeReader.cancel();
    const { code, target, method, googleProof } = state.get();
    if (code.length < CODE_LENGTH) return fail({ where: "code", key: "auth.code.incomplete" });
    lastSubmitted = code;
    await operate(async (isCurrent) => {
      const [path, whose] = googleProof
        ? ["/auth/google/verify-email", googleProof]
        : [method === "phone" ? "/auth/otp/verify" : "/auth/email/verify", { [method]: target }];
      const body = { ...whose, code, ...deviceDescriptor() };
      const result: ApiResult = await request(path, { auth: false, body });
      if (!isCurrent()) return;
      const welcome = result.ok ? readWelcome(result.data) : null;
      if (welcome) return enter(welcome);
      const error = signInErrorOf(result, askedNow(true));
      if (googleProof && PROOF_LOST.includes(error.key)) forgetCode();
      const isWrong =
        error.key === "auth.otp.invalid" || (error.verbatim && error.where === "code");
      if (isWrong) change({ code: "" });
      fail(error);
    });
  }

  function enter({ token: next, publicId, isNew }: Welcome): void {
    ownToken = next;
    if (isNew) markSettingsCarry(next);
    setProgressScope(next, publicId, isNew);
    change({ resuming: false, naming: isNew, name: "", refocus: state.get().refocus + 1 });
    token.set(next);
    if (isNew) return;
    registration.mark(next);
    complete(next);
  }

  /** `reread` when what is held of the player may be older than what was just decided. */
  function complete(finished: string, reread = false): void {
    if (!followed || finished !== token.get() || finished === completed) return;
    completed = finished;
    if (reread) void world.reloadMe({ afterChange: true });
    events.onAuthenticated();
  }

  async function resume(): Promise<void> {
    const held = token.get();
    if (held === null || held === ownToken) return;
    const { me } = await world.ensureMe();
    if (token.get() !== held || held === ownToken) return;
    change({ resuming: false });
    if (registration.isRegistered(held)) complete(held, true);
    else if (me?.nameChosen) complete(held);
    else if (me) change({ naming: true });
  }

  function sessionChanged(next: string | null): void {
    if (state.get().switchingAccount || (next !== null && next === ownToken)) return;
    if (next !== ownToken) events.onSessionReplaced?.();
    startOver();
    void resume();
  }

  function startOver(): void {
    dropOperation();
    forgetCode();
    ownToken = null;
    state.set({ ...START, resuming: token.get() !== null });
  }

  async function saveName(): Promise<void> {
    const held = token.get();
    if (running || held === null) return;
    if (registration.isRegistered(held)) return complete(held, true);
    const name = state.get().name.trim();
    const { length } = [...name];
    if (length < NAME_MIN_LENGTH || length > NAME_MAX_LENGTH) {
      const key = length === 0 ? "auth.identity.nameRequired" : "auth.identity.nameInvalid";
      return fail({ where: "name", key });
    }
    await operate(async (isCurrent) => {
      const body = { name, onboarding: true };
      const result: ApiResult = await request("/me/profile", { method: "PATCH", body });
      if (!isCurrent()) return;
      if (!result.ok) return fail(nameErrorOf(result));
      registration.mark(held);
      complete(held, true);
    });
  }

  async function switchAccount(): Promise<void> {
    const held = token.get();
    if (running) return;
    change({ switchingAccount: true });
    await operate(async () => void (await world.signOut()));
    change({ switchingAccount: false });
    if (token.get() === null) {
      startOver();
      if (followed) events.onSignedOut();
    } else if (token.get() !== held) {
      sessionChanged(token.get());
    }
  }

  return {
    state,
    begin() {
      followed = true;
      const stops = [
        token.subscribe(sessionChanged),
        registration.subscribe(() => {
          const held = token.get();
          if (held && state.get().naming && registration.isRegistered(held)) complete(held, true);
        }),
        repeat(clock, 1000, tick),
      ];
      void resume();
      return () => {
        followed = false;
        for (const stop of stops) stop();
        dropOperation();
      };
    },
    chooseMethod(method) {
      dropOperation();
      // Having to wait for one kind of message is the reason to choose the other.
      forgetCode();
      change({ method, refocus: state.get().refocus + 1 });
    },
    typePhone: (text) => change({ phone: editPhone(state.get().phone, text), error: null }),
    typeEmail: (email) => change({ email, error: null, googleProof: null }),
    typeCode(text) {
      codeReader.cancel();
      takeCode(digitsOnly(text, CODE_LENGTH));
    },
    typeName: (name) => change({ name, error: null }),
    sendCode,
    verifyCode,
    saveName,
    async signInWithGoogle(start) {
      if (running) return;
      codeReader.cancel();
      await operate((isCurrent) =>
        start({
          verified(answer) {
            const welcome = isCurrent() && readWelcome(answer);
            if (welcome) enter(welcome);
          },
          proof(googleProof, email) {
            if (!isCurrent()) return;
            forgetCode();
            change({ method: "email", email, googleProof });
          },
        }),
      );
    },
    changeTarget() {
      dropOperation();
      forgetCode();
      change({ refocus: state.get().refocus + 1 });
    },
    switchAccount,
  };
}

interface Welcome {
  token: string;
  publicId: string;
  /** Has no name yet, so this is the account's first sign-in. */
  isNew: boolean;
}

function readWelcome(data: unknown): Welcome | null {
  if (!isRecord(data) || typeof data.token !== "string" || !data.token) return null;
  const user = isRecord(data.user) ? data.user : {};
  const publicId = typeof user.publicId === "string" ? user.publicId : "";
  return { token: data.token, publicId, isNew: user.nameChosen !== true };
}

function nameErrorOf({ status, data }: ApiResult): SignInError {
  // A server in trouble has nothing to say against the name.
  if (status === 0 || status >= 500) return { where: "form", key: "auth.network" };
  const words = fieldError(data, "name");
  if (words) return { where: "name", key: words, verbatim: true };
  const { message, error } = isRecord(data) ? data : {};
  return { where: "name", key: safeLocaleKey(message ?? error, "auth.identity.nameInvalid") };
}

function isDuration(value: unknown): value is number {
  return typeof value === "number" && Number.isFinite(value) && value > 0;
}
