import { sessionStore } from "@/core/storage";

/** What `loginIntent.ts` keeps where to go after signing in under; it comes when there is such a place. */
export const INTENT_KEY = "tarnivo.login-intent.v1";

export const hasLoginIntent = (): boolean => sessionStore.get(INTENT_KEY) !== null;

export function clearLoginIntent(): void {
  sessionStore.remove(INTENT_KEY);
}
