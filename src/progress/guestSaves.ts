import { registration } from "@/core/session/registration";
import { claimLocalProgress } from "@/device/checkpoints/claim";
import { currentProgressScope } from "@/device/checkpoints/scope";
import { SLOT_GAME_IDS } from "./savedSlots";

/** Lets newcomers go on in their account with what they played as guests; answers how to stop. */
export function keepGuestSaves(): () => void {
  claim();
  return registration.subscribe(claim);
}

function claim(): void {
  const code = currentProgressScope();
  if (code !== null) claimLocalProgress(code, Object.keys(SLOT_GAME_IDS));
}
