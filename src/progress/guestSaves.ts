import { registration } from "@/core/session/registration";
import { claimLocalProgress } from "@/device/checkpoints/claim";
import { currentProgressScope } from "@/device/checkpoints/scope";
import { SLOT_GAME_IDS } from "./savedSlots";

/** Moves games that were played as a guest into a new account. Returns a function that stops it. */
export function keepGuestSaves(): () => void {
  claim();
  return registration.subscribe(claim);
}

function claim(): void {
  const code = currentProgressScope();
  if (code !== null) claimLocalProgress(code, Object.keys(SLOT_GAME_IDS));
}
