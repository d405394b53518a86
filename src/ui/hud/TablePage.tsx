/*
 * Renders the main element of a game page, with an optional picture behind its content.
 */
import "./table.css";
import type { HTMLAttributes } from "react";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { ArtworkBackdrop } from "@/ui/surfaces/ArtworkBackdrop";

interface TablePageProps extends HTMLAttributes<HTMLElement> {
  /** URL of the background picture. */
  backgroundSrc?: string;
}

/**
 * `rest` comes first, so it can't replace the marker attribute. `useStageViewport` finds the page
 * by the class `game-page`.
 */
export function TablePage({ backgroundSrc, className, children, ...rest }: TablePageProps) {
  return (
    <main {...rest} data-table-page="" className={joinClasses("game-ui game-page", className)}>
      {backgroundSrc && <ArtworkBackdrop src={backgroundSrc} appearance="page" priority />}
      {children}
    </main>
  );
}
