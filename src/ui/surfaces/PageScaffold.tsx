/*
 * Builds the main element of a screen and nests a width-limiting container and a stack inside it.
 * The backdrop is placed before the container, outside its width limit. With viewport set, all
 * three layers switch together, and useRemainingHeight sets the height of the main element.
 */
import { type ReactNode, useRef } from "react";
import { joinClasses } from "../foundations/joinClasses";
import { PageContainer } from "./PageContainer";
import { PageStack } from "./PageStack";
import { useRemainingHeight } from "./useRemainingHeight";

export interface PageScaffoldProps {
  children: ReactNode;
  /** Rendered behind the page. */
  backdrop?: ReactNode;
  /**
   * "player" adds two classes to the main element; "core" adds none.
   */
  surface?: "core" | "player";
  /** Fills the screen down to the tab bar instead of scrolling as a whole. */
  viewport?: boolean;
  flush?: boolean;
  className?: string;
  contentClassName?: string;
}

/** The frame of every screen. */
export function PageScaffold({
  children,
  backdrop,
  surface = "core",
  viewport = false,
  flush = false,
  className,
  contentClassName,
}: PageScaffoldProps) {
  const main = useRef<HTMLElement>(null);
  // Called on every render, as hooks must be; with viewport false it does nothing.
  useRemainingHeight(main, viewport);
  return (
    <main
      ref={main}
      className={joinClasses(
        "ds-page",
        surface === "player" && "player-ui player-page",
        viewport && "ds-screen-fill",
        className,
      )}
    >
      {backdrop}
      <PageContainer viewport={viewport} flush={flush}>
        <PageStack viewport={viewport} className={contentClassName}>
          {children}
        </PageStack>
      </PageContainer>
    </main>
  );
}
