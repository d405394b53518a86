/*
 * Renders a section with the player-panel class, followed by the caller's classes.
 */
import type { ComponentProps } from "react";
import { joinClasses } from "../foundations/joinClasses";

export function PlayerPanel({ className, ...rest }: ComponentProps<"section">) {
  return <section {...rest} className={joinClasses("player-panel", className)} />;
}
