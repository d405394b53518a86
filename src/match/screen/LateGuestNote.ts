import { useState } from "react";
import { latePart } from "@/core/defer/latePart";
import { useSessionToken } from "@/core/session/useSession";

export const LateGuestNote = latePart(() => import("./GuestResultNote"), "GuestResultNote");

/** Whether the player was a guest when the table opened, and still is. */
export function usePlaysAsGuest(): boolean {
  const signedOut = useSessionToken() === null;
  const [beganSignedOut] = useState(signedOut);
  return beganSignedOut && signedOut;
}
