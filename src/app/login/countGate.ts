import { guestFunnel } from "@/account/acquisition/lateFunnel";
import { lateJourney } from "@/analytics/lateJourney";
import type { SignInReason } from "@/navigation/signInState";

/** Counts that a guest was asked to sign in. */
export function countGate(reason: SignInReason): void {
  guestFunnel.use(({ trackAcquisition }) => trackAcquisition(`guest_gate_${reason}`));
  lateJourney.use((journey) => journey.gate(reason));
}
