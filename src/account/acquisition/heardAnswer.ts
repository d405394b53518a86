import { isRecord } from "@/core/isRecord";
import { apiRequest } from "@/core/requests/request";
import { sessionToken } from "@/core/session/sessionToken";
import { readStoredJson, sessionStore, writeStoredJson } from "@/core/storage";
import { ACQUISITION_ANSWERS, type AcquisitionAnswer } from "@/domain/vocabulary";

const HEARD_KEY = "tarnivo.heard.v1";
const CARRY_KEY = "tarnivo.heard-carry.v1";

/** Whether the player has answered or dismissed the question "how did you hear about us?". */
export function heardAnswered(): boolean {
  const record = readStoredJson<unknown>(HEARD_KEY, null);
  return isRecord(record) && record.v === 1;
}

/** Stores the answer and sends it. For guests, it is kept for the account that they may create. */
export function recordHeardAnswer(answer: AcquisitionAnswer | "skipped"): void {
  writeStoredJson(HEARD_KEY, { v: 1, answer, at: Date.now() });
  if (answer === "skipped") return;
  if (sessionToken.get() === null) sessionStore.set(CARRY_KEY, answer);
  else void apiRequest("/me/acquisition/heard", { body: { answer } });
}

/** A guest's answer, for a new account. */
export function carriedAnswer(): AcquisitionAnswer | null {
  const carried = sessionStore.get(CARRY_KEY);
  return ACQUISITION_ANSWERS.find((answer) => answer === carried) ?? null;
}

export function clearCarriedAnswer(): void {
  sessionStore.remove(CARRY_KEY);
}
