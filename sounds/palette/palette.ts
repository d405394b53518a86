import { balls } from "./balls";
import { board } from "./board";
import { cards } from "./cards";
import { music } from "./music";
import { signals } from "./signals";
import { tiles } from "./tiles";
import { world } from "./world";

/** Every sound of the product by name. Games choose from these, so that the same deed sounds the same. */
export const palette = { ...board, ...tiles, ...cards, ...signals, ...balls, ...world, ...music };

export type SoundName = keyof typeof palette;
