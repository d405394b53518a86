import { fields, isNumber, isText, nullOr, oneOf, where } from "@/core/checks";
import type { Clock } from "@/core/clock";
import { fieldsOf, or } from "@/core/reading";
import type { ApiResult, apiRequest } from "@/core/requests/request";
import { readStoredJson, type TextStore, writeStoredJson } from "@/core/storage";
import { loadTexts } from "@/i18n/texts";
import type { AuthJourney } from "./authJourney";
import { CODE_LENGTH, type CodeReader, type Listening } from "./oneTimeCode";
import type { Operations } from "./operations";
import { digitsOnly } from "./phoneNumber";
import { refusalKeyOf, signInErrorOf } from "./signInError";
import { NO_CODE, readTarget, type SignInForm } from "./signInForm";

/** A form with a code that is asked for, awaited and checked. */
export interface CodeSignIn {
  send(): Promise<void>;
  type(text: string): void;
  verify(): Promise<void>;
  /** Forgets the code that was sent, and the wait for another one. */
  forget(): void;
  /** Takes up a code that an earlier page of this tab has asked for. */
  resume(): void;
  /** A second has passed. */
  tick(): void;
}

/** A call of the server: its path and what is sent. */
export type CodeCall = readonly [path: string, body: object];

/** What a code is for: the calls that send and check it, and what their answers mean. */
export interface CodePurpose {
  /** The calls are made by who is signed in. */
  auth: boolean;
  sending(target: string): CodeCall;
  /** The code goes to what is known already, so that there is no field to show an error at. */
  knowsTarget?(): boolean;
  /** Reads what came with the code; answers whether it was an answer of ours. */
  sent?(answer: unknown): boolean;
  /** Null: the code cannot be checked any more, and the form says why. */
  checking(code: string): CodeCall | null;
  /** Takes the answer to a right code; answers whether it was one. */
  accept(answer: unknown): boolean;
  /** The code was right, and the form is free again. */
  goOn?(): void;
  /** Hears the text key of each refusal before it is shown. */
  refused(key: string): void;
  /** Every answer may say how long the next code takes, and not only that codes are asked for too fast. */
  anyAnswerDelays?: boolean;
}

interface CodeWorld {
  request: typeof apiRequest;
  journey?: Pick<AuthJourney, "header" | "observe">;
  clock: Clock;
  codeReader: CodeReader;
  /** Keeps to whom a code went: phones drop the page while somebody reads their message. */
  tab?: TextStore;
}

const RESEND_WAIT_SECONDS = 60;
/** For a code of which the server does not say how long it can be used. */
const USUAL_LIFE_MS = 300_000;
const SENT_KEY = "tarnivo.sign-in-code.v1";

const isSentCode = fields({
  method: oneOf("phone", "email"),
  target: isText,
  phone: isText,
  email: isText,
  devCode: nullOr(isText),
  resendAt: isNumber,
  expiresAt: isNumber,
});

export function createCodeSignIn(
  form: SignInForm,
  operations: Operations,
  { request, clock, codeReader, journey, tab }: CodeWorld,
  purpose: CodePurpose,
): CodeSignIn {
  let resendAt = 0;
  /** When the code ends; 0 when the server did not say. */
  let expiresAt = 0;
  /** Sent already: a refused code is not sent again by itself. */
  let lastSubmitted = "";

  async function ask([path, body]: CodeCall): Promise<ApiResult> {
    const authJourney = journey?.header();
    const { auth } = purpose;
    const result = await request(path, { auth, body, ...(authJourney && { authJourney }) });
    // The account itself may be refused, in words that only members' screens have.
    if (result.status === 403) await loadTexts("online").catch(() => {});
    return result;
  }

  function refuse(result: ApiResult, verifying: boolean): void {
    const asked = askedNow(verifying);
    const error = signInErrorOf(result, asked);
    const isWrong = error.key === "auth.otp.invalid" || (error.verbatim && error.where === "code");
    if (verifying && isWrong) form.change({ code: "" });
    purpose.refused(refusalKeyOf(result, asked));
    // The field that it speaks about may be gone by now; a member's form says above it to wait.
    const isGone = error.where === "code" && form.get().target === null;
    const isAbove = isGone || (purpose.auth && error.key === "auth.otp.throttled");
    form.fail(isAbove ? { ...error, where: "form" } : error);
  }

  async function send(): Promise<void> {
    const { method, resuming, resendIn } = form.get();
    // The keyboard sends too, also while the button on the screen is disabled.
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
    // Only now: a code that is there already goes straight on to the server.
    (listening as Listening | null)?.accept();
  }

  function keepSent(): void {
    const { googleProof, method, target, phone, email, devCode } = form.get();
    // Google's proof is nothing to be stored.
    if (!tab || googleProof) return;
    const until = expiresAt || clock.now() + USUAL_LIFE_MS;
    const sent = { method, target, phone, email, devCode, resendAt, expiresAt: until };
    writeStoredJson(SENT_KEY, sent, tab);
  }

  /** Goes on where the page was that asked for a code which can still be used. */
  function resume(): void {
    const sent = tab && readStoredJson<unknown>(SENT_KEY, null, tab);
    if (!isSentCode(sent) || sent.expiresAt <= clock.now()) return;
    const { method, target, phone, email, devCode } = sent;
    ({ resendAt, expiresAt } = sent);
    form.change({ method, target, phone, email, devCode });
    tick();
  }

  /** Another code can be asked for so many seconds later. */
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

  /** A full code is sent by itself, once. */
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

  function askedNow(verifying: boolean) {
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
