import { useLayoutEffect } from "react";
import { useAppHistory } from "./router";

interface RedirectProps {
  to: string;
  state?: unknown;
}

/** Replaces the current screen, so that Back doesn't return to it. */
export function Redirect({ to, state }: RedirectProps) {
  const history = useAppHistory();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the state may be a new object in each render.
  useLayoutEffect(() => history.replace(to, state), [history, to]);
  return null;
}
