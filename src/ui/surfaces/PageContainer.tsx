import type { ComponentProps } from "react";
import { joinClasses } from "../foundations/joinClasses";

interface PageContainerProps extends ComponentProps<"div"> {
  /** Fills exactly the available height, so that parts of the page scroll separately. */
  viewport?: boolean;
  /** Removes the page's margins. */
  flush?: boolean;
}

/** Limits the width of a page. */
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
