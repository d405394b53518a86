import type { ReactNode } from "react";
import { actionIcons } from "./drawings/actions";
import { directionalIcons } from "./drawings/directional";
import { navigationIcons } from "./drawings/navigation";
import { playIcons } from "./drawings/play";
import { socialIcons } from "./drawings/social";
import { statusIcons } from "./drawings/status";

const registry = {
  ...navigationIcons,
  ...socialIcons,
  ...playIcons,
  ...actionIcons,
  ...statusIcons,
  ...directionalIcons,
};

export type IconName = keyof typeof registry;

export const ICON_NAMES = Object.keys(registry) as IconName[];

/** The strokes of an icon in a box of 24 units; nothing for a name that is none. */
export function iconDrawing(name: string): ReactNode {
  return Object.hasOwn(registry, name) ? registry[name as IconName] : undefined;
}

/** Whether an icon turns with the reading direction. */
export function isDirectional(name: string): boolean {
  return Object.hasOwn(directionalIcons, name);
}
