import { useLayoutEffect } from "react";
import { useAppHistory } from "./router";

interface RedirectProps {
  to: string;
  state?: unknown;
}

/** Shows another screen in place of this one, without a step in the way back. */
export function Redirect({ to, state }: RedirectProps) {
  const history = useAppHistory();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the state belongs to the address.
  useLayoutEffect(() => history.replace(to, state), [history, to]);
  return null;
}
