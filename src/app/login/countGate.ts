import { guestFunnel } from "@/account/acquisition/lateFunnel";
import { lateJourney } from "@/analytics/lateJourney";
import type { SignInReason } from "@/navigation/signInState";

/** A visitor was asked for an account, by a sheet or by the page of its own. */
export function countGate(reason: SignInReason): void {
  guestFunnel.use(({ trackAcquisition }) => trackAcquisition(`guest_gate_${reason}`));
  lateJourney.use((journey) => journey.gate(reason));
}
