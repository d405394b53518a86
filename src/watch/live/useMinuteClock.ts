import { useEffect, useState } from "react";
import { repeat, systemClock } from "@/core/clock";

const MINUTE_MS = 60_000;

/** Epoch milliseconds, updated every minute. */
export function useMinuteClock(): number {
  const [now, setNow] = useState(systemClock.now);
  useEffect(() => {
    const read = () => setNow(systemClock.now());
    // A hidden screen still has the time of the last visit.
    setNow((shown) => (systemClock.now() - shown < MINUTE_MS ? shown : systemClock.now()));
    return repeat(systemClock, MINUTE_MS, read);
  }, []);
  return now;
}
