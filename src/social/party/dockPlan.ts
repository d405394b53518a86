import type { PartyRole, PartyStep } from "./nextStep";

export type DockAction = "return" | "watch" | "start" | "pickGame" | "invite" | "ready" | "unready";

/** The button of the party's dock, and its text key. */
export interface DockPlan {
  action?: DockAction;
  /** The button is disabled. */
  blocked?: boolean;
  note?: string;
}

interface Viewer {
  role: PartyRole;
  /** Plays the next or current match. The leader can also sit out. */
  seated: boolean;
  ready: boolean;
  /** The current match can be watched. */
  canWatch: boolean;
  /** Whether players have to confirm each match. */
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
