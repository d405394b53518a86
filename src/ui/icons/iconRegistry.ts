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

/** Returns the icon's drawing in a box of 24 units, or undefined for unknown names. */
export function iconDrawing(name: string): ReactNode {
  return Object.hasOwn(registry, name) ? registry[name as IconName] : undefined;
}

/** Whether the icon is mirrored in right-to-left text. */
export function isDirectional(name: string): boolean {
  return Object.hasOwn(directionalIcons, name);
}
