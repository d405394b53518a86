/*
 * Wraps content in a div with the stack class and exposes viewport to the styles as a data
 * attribute, which callers can't override through the other props.
 */
import type { ComponentProps } from "react";
import { joinClasses } from "../foundations/joinClasses";

interface PageStackProps extends ComponentProps<"div"> {
  viewport?: boolean;
}

export function PageStack({ viewport = false, className, ...rest }: PageStackProps) {
  return (
    <div {...rest} data-viewport={viewport} className={joinClasses("ds-page-stack", className)} />
  );
}
