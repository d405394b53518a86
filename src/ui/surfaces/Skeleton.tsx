import type { ComponentProps } from "react";
import { joinClasses } from "../foundations/joinClasses";

/** A placeholder with the size of the content that is loading, so that nothing moves later. */
export function Skeleton({ className, ...rest }: ComponentProps<"span">) {
  return <span {...rest} aria-hidden="true" className={joinClasses("qeb-skeleton", className)} />;
}
