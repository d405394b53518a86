import { useEffect, useState } from "react";
import { repeat, systemClock } from "@/core/clock";

const MINUTE_MS = 60_000;

/** Epoch milliseconds, read again every minute. */
export function useMinuteClock(): number {
  const [now, setNow] = useState(systemClock.now);
  useEffect(() => {
    const read = () => setNow(systemClock.now());
    // A screen that was kept behind another shows the minute of its last visit.
    setNow((shown) => (systemClock.now() - shown < MINUTE_MS ? shown : systemClock.now()));
    return repeat(systemClock, MINUTE_MS, read);
  }, []);
  return now;
}
