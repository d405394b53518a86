import { createContext, useContext } from "react";
import type { SignInReason } from "./signInState";

export type ChatRoomKey = "global" | "alliance";

export interface SignInRequest {
  /** What the visitor wanted to do. The sheet mentions it. */
  reason?: SignInReason;
  /** The chat room to open after signing in. */
  openChat?: ChatRoomKey;
}

/** The sheet that asks a visitor to sign in, above the current screen. */
export interface GuestGate {
  /**
   * Asks the visitor to sign in, and then opens the destination. For a signed-in player it opens at
   * once.
   */
  open(destination: string, request?: SignInRequest): void;
  /** True if the screen requires signing in, and nobody is signed in. */
  stops(address: string): boolean;
}

/** Null outside the provider. */
export const GuestGateContext = createContext<GuestGate | null>(null);
export const GuestGateOpenContext = createContext(false);

export function useGuestGate(): GuestGate | null {
  return useContext(GuestGateContext);
}

export function useGuestGateOpen(): boolean {
  return useContext(GuestGateOpenContext);
}
