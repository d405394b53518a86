/*
 * Creates one sign-in object per mounted component, listens until it unmounts, and returns the
 * current state together with the actions.
 */
import { useEffect, useState } from "react";
import { useStore } from "@/core/useStore";
import { createGoogleSignIn, type GoogleSignIn, type GoogleSignInState } from "./googleSignIn";

export function useGoogleSignIn(): GoogleSignInState & Omit<GoogleSignIn, "state" | "listen"> {
  const [google] = useState(createGoogleSignIn);
  useEffect(() => google.listen(), [google]);
  const { start, link, cancel } = google;
  return { ...useStore(google.state), start, link, cancel };
}
