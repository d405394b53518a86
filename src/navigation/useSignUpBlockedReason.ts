import { useOffline } from "@/core/connection/connectivityContext";
import { useNativeStoreOffer } from "@/core/update/nativeStoreOffer";

/** Key of the text that explains why nobody can sign in now, or null if it is possible. */
export function useSignUpBlockedReason(): string | null {
  const offline = useOffline();
  const updateRequired = useNativeStoreOffer().kind === "required";
  if (offline) return "device.guest.signUpOffline";
  return updateRequired ? "appUpdate.errors.required" : null;
}
