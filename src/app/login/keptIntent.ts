import { sessionStore } from "@/core/storage";

/** Separate from `loginIntent.ts`, which is loaded only if something is stored. */
export const INTENT_KEY = "tarnivo.login-intent.v1";

export const hasLoginIntent = (): boolean => sessionStore.get(INTENT_KEY) !== null;

export function clearLoginIntent(): void {
  sessionStore.remove(INTENT_KEY);
}
