import { OPEN_STATUS, type PlatformStatus } from "../src/core/connection/platformStatus";
import { refuse } from "./routeGroup";

export interface StatusBoard {
  current: PlatformStatus;
  /** Called with every change. */
  onChanged: Set<() => void>;
}

export function createStatusBoard(): StatusBoard {
  return { current: OPEN_STATUS, onChanged: new Set() };
}

/** Features that the change doesn't mention get their normal status. */
export function setStatus(board: StatusBoard, change: Partial<PlatformStatus>): void {
  board.current = { ...OPEN_STATUS, ...change };
  for (const listener of board.onChanged) listener();
}

export function isSwitchedOff({ current }: StatusBoard, feature: string): boolean {
  return current.switchesOff.includes(feature);
}

/** Refuses the call if its feature, such as `chat.global`, is switched off. */
export function mustBeOn(board: StatusBoard, feature: string): void {
  if (isSwitchedOff(board, feature)) refuse(403, { message: `switches.off.${feature}` });
}
