import { useState } from "react";
import { latePart } from "@/core/defer/latePart";
import { useSessionToken } from "@/core/session/useSession";

export const LateGuestNote = latePart(
  async () => (await import("./GuestResultNote")).GuestResultNote,
);

/** Whether a visitor came to this table, and still is one: nobody else has a note to read. */
export function usePlaysAsGuest(): boolean {
  const signedOut = useSessionToken() === null;
  const [beganSignedOut] = useState(signedOut);
  return beganSignedOut && signedOut;
}
