import type { ComponentProps } from "react";
import { joinClasses } from "../foundations/joinClasses";

/** A grey block of the size of what is on its way, so that nothing moves when it comes. */
export function Skeleton({ className, ...rest }: ComponentProps<"span">) {
  return <span {...rest} aria-hidden="true" className={joinClasses("qeb-skeleton", className)} />;
}
