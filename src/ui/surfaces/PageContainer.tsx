import type { ComponentProps } from "react";
import { joinClasses } from "../foundations/joinClasses";

interface PageContainerProps extends ComponentProps<"div"> {
  /** Exactly as high as the screen leaves room, so that its parts scroll on their own. */
  viewport?: boolean;
  /** Without the page's margins. */
  flush?: boolean;
}

/** Keeps a page within the width that reads well. */
export function PageContainer({
  viewport = false,
  flush = false,
  className,
  ...rest
}: PageContainerProps) {
  return (
    <div
      {...rest}
      data-viewport={viewport}
      data-flush={flush}
      className={joinClasses("ds-page-container", className)}
    />
  );
}
