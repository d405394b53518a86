import type { ComponentProps } from "react";
import { joinClasses } from "../foundations/joinClasses";

/** A part of a player-facing screen. */
export function PlayerPanel({ className, ...rest }: ComponentProps<"section">) {
  return <section {...rest} className={joinClasses("player-panel", className)} />;
}
