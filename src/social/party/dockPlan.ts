import type { PartyRole, PartyStep } from "./nextStep";

export type DockAction = "return" | "watch" | "start" | "pickGame" | "invite" | "ready" | "unready";

/** What the dock of a party offers, and the text key of what it says. */
export interface DockPlan {
  action?: DockAction;
  /** The action is shown, but has to wait. */
  blocked?: boolean;
  note?: string;
}

interface Viewer {
  role: PartyRole;
  /** Plays the next or the current match; a leader may sit it out. */
  seated: boolean;
  ready: boolean;
  /** The running match lets others look on. */
  canWatch: boolean;
  /** Whether the party's players confirm each match. */
  requireReady: boolean;
}

export function dockPlan(step: PartyStep, viewer: Viewer): DockPlan {
  const { role, seated, ready, requireReady } = viewer;
  const leads = role === "leader";
  switch (step.kind) {
    case "playing":
      if (seated) return { action: "return" };
      return { note: "party.dock.playing", ...(viewer.canWatch && { action: "watch" }) };
    case "quick":
      if (step.filled < step.seats) return { note: "party.dock.quick" };
      return leads ? { action: "start", note: "party.dock.quickHeld" } : { note: "room.heldGuest" };
    case "pickGame":
      return leads ? { action: "pickGame" } : { note: "party.dock.choosing" };
    case "needMore":
      return leads
        ? { action: "invite", note: "party.dock.needMore" }
        : { note: "party.dock.waitingArrivals" };
    case "seatCount":
      return leads
        ? { action: "start", blocked: true, note: "party.dock.seatCount" }
        : { note: "party.dock.seatChoosing" };
  }
  if (leads) {
    if (step.kind === "waiting") {
      return { action: "start", blocked: true, note: "party.dock.waitingFor" };
    }
    return { action: "start", ...(requireReady && { note: "party.dock.allReady" }) };
  }
  if (role === "bench") return { note: "party.dock.bench" };
  if (!requireReady) return { note: "party.dock.waitingStart" };
  return ready
    ? { action: "unready", note: "party.dock.readyDone" }
    : { action: "ready", note: "party.dock.readyHint" };
}
