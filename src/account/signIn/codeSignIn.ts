import { isNumber, isText, where } from "@/core/checks";
import type { Clock } from "@/core/clock";
import { fieldsOf, or } from "@/core/reading";
import type { ApiResult, apiRequest } from "@/core/requests/request";
import { type TextStore, writeStoredJson } from "@/core/storage";
import { loadRefusalTexts } from "../sessions/refusalTexts";
import type { AuthJourney } from "./authJourney";
import { CODE_LENGTH, type CodeReader, type Listening } from "./oneTimeCode";
import type { Operations } from "./operations";
import { digitsOnly } from "./phoneNumber";
import { readSentCode, SENT_KEY } from "./sentCode";
import { refusalKeyOf, signInErrorOf } from "./signInError";
import { NO_CODE, readTarget, type SignInForm } from "./signInForm";

/** Requests, waits for and verifies a code. */
export interface CodeSignIn {
  send(): Promise<void>;
  type(text: string): void;
  verify(): Promise<void>;
  /** Forgets the sent code and the waiting time. */
  forget(): void;
  /** Continues with a code that was requested before a reload of this tab. */
  resume(): void;
  /** Call it every second. */
  tick(): void;
}

export type CodeCall = readonly [path: string, body: object];

/** The requests for sending and verifying a code, and how to read their answers. */
export interface CodePurpose {
  /** The requests need the signed-in player's token. */
  auth: boolean;
  sending(target: string): CodeCall;
  /** The destination is known already, so there is no field to show an error at. */
  knowsTarget?(): boolean;
  /** Reads the answer. Returns false if it isn't valid. */
  sent?(answer: unknown): boolean;
  /** Returns null if the code can't be verified any more; the form then shows why. */
  checking(code: string): CodeCall | null;
  /** Accepts the answer to a correct code. Returns false if it isn't valid. */
  accept(answer: unknown): boolean;
  /** Called after a correct code, when the form can be used again. */
  goOn?(): void;
  /** Called with the text key of each error before it is shown. */
  refused(key: string): void;
  /** Every answer can set the waiting time, not only the one for too many requests. */
  anyAnswerDelays?: boolean;
}

interface CodeWorld {
  request: typeof apiRequest;
  journey?: Pick<AuthJourney, "header" | "observe">;
  clock: Clock;
  codeReader: CodeReader;
  /**
   * Remembers the destination of the code, because phones can discard the page while the player
   * reads the message.
   */
  tab?: TextStore;
}

const RESEND_WAIT_SECONDS = 60;
/** Assumed lifetime of a code if the server doesn't send it. */
const USUAL_LIFE_MS = 300_000;

export function createCodeSignIn(
  form: SignInForm,
  operations: Operations,
  { request, clock, codeReader, journey, tab }: CodeWorld,
  purpose: CodePurpose,
): CodeSignIn {
  let resendAt = 0;
  /** When the code expires; 0 if unknown. */
  let expiresAt = 0;
  /** The last submitted code, which isn't submitted again automatically. */
  let lastSubmitted = "";

  async function ask([path, body]: CodeCall): Promise<ApiResult> {
    const authJourney = journey?.header();
    const { auth } = purpose;
    const result = await request(path, { auth, body, ...(authJourney && { authJourney }) });
    await loadRefusalTexts(result);
    return result;
  }

  function refuse(result: ApiResult, verifying: boolean): void {
    const context = contextOf(verifying);
    const error = signInErrorOf(result, context);
    const isWrong = error.key === "auth.otp.invalid" || (error.verbatim && error.where === "code");
    if (verifying && isWrong) form.change({ code: "" });
    purpose.refused(refusalKeyOf(result, context));
    // If the code field is gone, show the error above the form.
    const isGone = error.where === "code" && form.get().target === null;
    const isAbove = isGone || (purpose.auth && error.key === "auth.otp.throttled");
    form.fail(isAbove ? { ...error, where: "form" } : error);
  }

  async function send(): Promise<void> {
    const { method, resuming, resendIn } = form.get();
    // The keyboard's Enter key submits even if the button is disabled.
    if (operations.isRunning() || resuming || resendIn > 0) return;
    const target = readTarget(form.get());
    if (target === null) return form.fail({ where: method, key: `auth.${method}.invalid` });
    journey?.observe(method);
    let listening: Listening | null = null;
    await operations.run(async (isCurrent) => {
      if (method === "phone") {
        listening = codeReader.listen((code) => {
          if (isCurrent() && form.get().code === "") take(code);
        });
      }
      const result = await ask(purpose.sending(target));
      if (!isCurrent()) return;
      if (!result.ok) {
        codeReader.cancel();
        if (result.status === 429 || purpose.anyAnswerDelays) delay(result.retryAfter);
        return refuse(result, false);
      }
      if (purpose.sent?.(result.data) === false) {
        return form.fail({ where: "form", key: "auth.code.unavailable" });
      }
      const { dev_code: devCode, expiresIn } = fieldsOf(result.data);
      lastSubmitted = "";
      expiresAt = isDuration(expiresIn) ? clock.now() + expiresIn * 1000 : 0;
      form.change({
        target,
        code: "",
        expired: false,
        devCode: or(isText, null)(devCode),
        refocus: form.get().refocus + 1,
      });
      delay((purpose.anyAnswerDelays && result.retryAfter) || RESEND_WAIT_SECONDS);
      keepSent();
    });
    // Only now, because a message that has already arrived submits the code immediately.
    (listening as Listening | null)?.accept();
  }

  function keepSent(): void {
    const { googleProof, method, target, phone, email, devCode } = form.get();
    // The proof from Google must not be stored.
    if (!tab || googleProof) return;
    const until = expiresAt || clock.now() + USUAL_LIFE_MS;
    const sent = { method, target, phone, email, devCode, resendAt, expiresAt: until };
    writeStoredJson(SENT_KEY, sent, tab);
  }

  /** Continues after a reload, if the code is still valid. */
  function resume(): void {
    const sent = tab && readSentCode(tab, clock.now());
    if (!sent) return;
    const { method, target, phone, email, devCode } = sent;
    ({ resendAt, expiresAt } = sent);
    form.change({ method, target, phone, email, devCode });
    tick();
  }

  /** Sets the waiting time until another code can be requested. */
  function delay(seconds = 0): void {
    if (seconds === 0) return;
    resendAt = clock.now() + seconds * 1000;
    tick();
  }

  function tick(): void {
    const { resendIn, expired, error } = form.get();
    const seconds = Math.max(0, Math.ceil((resendAt - clock.now()) / 1000));
    const isOver = expiresAt > 0 && clock.now() >= expiresAt;
    if (seconds === resendIn && isOver === expired) return;
    const outdated = isOver && !expired && error?.where === "code";
    form.change({ resendIn: seconds, expired: isOver, error: outdated ? null : error });
  }

  /** Submits a complete code automatically, once. */
  function take(code: string): void {
    const { error } = form.get();
    form.change({ code, error: error?.where === "code" ? null : error });
    const { expired, target, naming } = form.get();
    const isFull = code.length === CODE_LENGTH && target !== null && !naming;
    if (isFull && !expired && !operations.isRunning() && code !== lastSubmitted) void verify();
  }

  async function verify(): Promise<void> {
    if (operations.isRunning()) return;
    codeReader.cancel();
    const { code } = form.get();
    if (code.length < CODE_LENGTH) return form.fail({ where: "code", key: "auth.code.incomplete" });
    const call = purpose.checking(code);
    if (!call) return;
    lastSubmitted = code;
    let accepted = false;
    await operations.run(async (isCurrent) => {
      const result = await ask(call);
      if (!isCurrent()) return;
      accepted = result.ok && purpose.accept(result.data);
      if (accepted) return void tab?.remove(SENT_KEY);
      if (purpose.anyAnswerDelays) delay(result.retryAfter);
      refuse(result, true);
    });
    if (accepted) purpose.goOn?.();
  }

  function contextOf(verifying: boolean) {
    const { method, target } = form.get();
    const typed = purpose.knowsTarget?.() ? null : method;
    return { verifying, typed, field: target === null ? (typed ?? "form") : "code" } as const;
  }

  function forget(): void {
    tab?.remove(SENT_KEY);
    resendAt = 0;
    expiresAt = 0;
    lastSubmitted = "";
    form.change(NO_CODE);
  }

  return {
    send,
    type(text) {
      codeReader.cancel();
      take(digitsOnly(text, CODE_LENGTH));
    },
    verify,
    forget,
    resume,
    tick,
  };
}

const isDuration = where(isNumber, (seconds) => seconds > 0);
