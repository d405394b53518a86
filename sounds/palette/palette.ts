import { balls } from "./balls";
import { board } from "./board";
import { cards } from "./cards";
import { music } from "./music";
import { signals } from "./signals";
import { tiles } from "./tiles";
import { world } from "./world";

/**
 * All sounds by name. Games choose from these, so that the same action sounds the same everywhere.
 */
export const palette = { ...board, ...tiles, ...cards, ...signals, ...balls, ...world, ...music };

export type SoundName = keyof typeof palette;
