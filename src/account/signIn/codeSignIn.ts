import { deviceDescriptor } from "@/account/sessions/deviceDescriptor";
import type { Clock } from "@/core/clock";
import { isRecord } from "@/core/isRecord";
import type { ApiResult, apiRequest } from "@/core/requests/request";
import type { AuthJourney } from "./authJourney";
import { CODE_LENGTH, type CodeReader, type Listening } from "./oneTimeCode";
import type { Operations } from "./operations";
import { digitsOnly } from "./phoneNumber";
import { signInErrorOf } from "./signInError";
import { NO_CODE, readTarget, type SignInForm } from "./signInForm";
import { readWelcome, type Welcome } from "./welcome";

/** Signing in by a code: it is asked for, awaited and checked. */
export interface CodeSignIn {
  send(): Promise<void>;
  type(text: string): void;
  verify(): Promise<void>;
  /** Forgets the code that was sent, and the wait for another one. */
  forget(): void;
  /** A second has passed. */
  tick(): void;
}

interface CodeWorld {
  request: typeof apiRequest;
  journey?: Pick<AuthJourney, "header" | "observe">;
  clock: Clock;
  codeReader: CodeReader;
}

const RESEND_WAIT_SECONDS = 60;
/** Google's sign-in cannot go on with this attempt: it begins anew. */
const PROOF_LOST = ["auth.google.expired", "auth.google.retry", "auth.google.conflict"];

export function createCodeSignIn(
  form: SignInForm,
  operations: Operations,
  { request, clock, codeReader, journey }: CodeWorld,
  enter: (welcome: Welcome) => void,
): CodeSignIn {
  let resendAt = 0;
  /** When the code ends; 0 when the server did not say. */
  let expiresAt = 0;
  /** Sent already: a refused code is not sent again by itself. */
  let lastSubmitted = "";

  const ask = (path: string, body: object): Promise<ApiResult> => {
    const authJourney = journey?.header();
    return request(path, { auth: false, body, ...(authJourney && { authJourney }) });
  };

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
      const path = method === "phone" ? "/auth/otp/request" : "/auth/email/request";
      const result = await ask(path, { [method]: target });
      if (!isCurrent()) return;
      if (!result.ok) {
        codeReader.cancel();
        if (result.status === 429 && result.retryAfter) waitToResend(result.retryAfter);
        return form.fail(signInErrorOf(result, askedNow(false)));
      }
      const { dev_code: devCode, expiresIn } = isRecord(result.data) ? result.data : {};
      lastSubmitted = "";
      expiresAt = isDuration(expiresIn) ? clock.now() + expiresIn * 1000 : 0;
      form.change({
        target,
        code: "",
        expired: false,
        devCode: typeof devCode === "string" ? devCode : null,
        refocus: form.get().refocus + 1,
      });
      waitToResend(RESEND_WAIT_SECONDS);
    });
    // Only now: a code that is there already goes straight on to the server.
    (listening as Listening | null)?.accept();
  }

  function waitToResend(seconds: number): void {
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
    const { code, target, method, googleProof } = form.get();
    if (code.length < CODE_LENGTH) return form.fail({ where: "code", key: "auth.code.incomplete" });
    lastSubmitted = code;
    await operations.run(async (isCurrent) => {
      const [path, whose] = googleProof
        ? ["/auth/google/verify-email", googleProof]
        : [method === "phone" ? "/auth/otp/verify" : "/auth/email/verify", { [method]: target }];
      const body = { ...whose, code, ...deviceDescriptor() };
      const result = await ask(path, body);
      if (!isCurrent()) return;
      const welcome = result.ok ? readWelcome(result.data) : null;
      if (welcome) return enter(welcome);
      const error = signInErrorOf(result, askedNow(true));
      if (googleProof && PROOF_LOST.includes(error.key)) forget();
      const isWrong =
        error.key === "auth.otp.invalid" || (error.verbatim && error.where === "code");
      if (isWrong) form.change({ code: "" });
      form.fail(error);
    });
  }

  function askedNow(verifying: boolean) {
    const { method, target } = form.get();
    return { verifying, method, field: target === null ? method : ("code" as const) };
  }

  function forget(): void {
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
    tick,
  };
}

function isDuration(value: unknown): value is number {
  return typeof value === "number" && Number.isFinite(value) && value > 0;
}
