import { useEffect, useState } from "react";
import { systemClock } from "@/core/clock";

/** True after the component has been mounted for `ms`. */
export function useIsLate(ms: number): boolean {
  const [late, setLate] = useState(false);
  useEffect(() => systemClock.after(ms, () => setLate(true)), [ms]);
  return late;
}
