import { createContext, useContext } from "react";
import type { SignInReason } from "./signInState";

export type ChatRoomKey = "global" | "alliance";

export interface SignInRequest {
  /** What the visitor was about to do; the invitation to sign in speaks of it. */
  reason?: SignInReason;
  /** The chat room to open after signing in. */
  openChat?: ChatRoomKey;
}

/** The sheet that asks a visitor to sign in, over the screen that they are on. */
export interface GuestGate {
  /** Asks for sign-in and leads to the destination after it; at once for who is signed in. */
  open(destination: string, request?: SignInRequest): void;
  /** Whether a visitor would have to sign in first to see the screen at this address. */
  stops(address: string): boolean;
}

/** Null where no sheet can be opened. */
export const GuestGateContext = createContext<GuestGate | null>(null);
export const GuestGateOpenContext = createContext(false);

export function useGuestGate(): GuestGate | null {
  return useContext(GuestGateContext);
}

/** Whether the sheet is open. */
export function useGuestGateOpen(): boolean {
  return useContext(GuestGateOpenContext);
}
