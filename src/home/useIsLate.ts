import { useEffect, useState } from "react";
import { systemClock } from "@/core/clock";

/** True once the screen has been there for so long. */
export function useIsLate(ms: number): boolean {
  const [late, setLate] = useState(false);
  useEffect(() => systemClock.after(ms, () => setLate(true)), [ms]);
  return late;
}
