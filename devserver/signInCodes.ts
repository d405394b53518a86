import { randomInt } from "node:crypto";
import { serverClock } from "./clock";
import { refuse } from "./routeGroup";

/** Unused codes, keyed by phone number or e-mail address. */
export type SignInCodes = Map<string, SentCode>;

interface SentCode {
  code: string;
  sentAt: number;
  triesLeft: number;
}

const CODE_LIFE_SECONDS = 300;
const RESEND_SECONDS = 60;
const TRIES = 5;

export function createSignInCodes(): SignInCodes {
  return new Map();
}

/** Doesn't send anything: the code is part of the response, for the developer. */
export function sendCode(codes: SignInCodes, contact: string) {
  const wait = secondsLeft(codes.get(contact), RESEND_SECONDS);
  if (wait > 0) refuse(429, { error: "auth.otp.throttled" }, wait);
  const code = String(randomInt(1_000_000)).padStart(6, "0");
  codes.set(contact, { code, sentAt: serverClock.now(), triesLeft: TRIES });
  return { dev_code: code, expiresIn: CODE_LIFE_SECONDS };
}

/** A correct code works once. Too many wrong attempts make it invalid. */
export function checkCode(codes: SignInCodes, contact: string, code: unknown): void {
  const sent = codes.get(contact);
  if (!sent || secondsLeft(sent, CODE_LIFE_SECONDS) <= 0)
    refuse(422, { error: "auth.otp.invalid" });
  if (sent.triesLeft === 0) {
    const wait = Math.max(1, secondsLeft(sent, RESEND_SECONDS));
    refuse(429, { error: "auth.otp.throttled" }, wait);
  }
  if (sent.code !== code) {
    sent.triesLeft -= 1;
    refuse(422, { error: "auth.otp.invalid" });
  }
  codes.delete(contact);
}

function secondsLeft(sent: SentCode | undefined, life: number): number {
  return sent ? life - (serverClock.now() - sent.sentAt) / 1000 : 0;
}
