import {
  type PointerEvent,
  type SyntheticEvent,
  useEffect,
  useEffectEvent,
  useRef,
  useState,
} from "react";
import { haptics } from "../foundations/haptics";

const HOLD_MS = 450;
/** Moving the finger further than this cancels the press. */
const SLOP_PX = 10;

interface Press {
  /** Set while a finger is down and the long press is still possible. */
  start?: { pointer: number; x: number; y: number };
  timer?: ReturnType<typeof setTimeout>;
  /** The long press fired or was cancelled, so ignore the click that follows. */
  consumed: boolean;
}

/**
 * Distinguishes a long press from a tap. Spread `handlers` on the element, and ignore clicks for
 * which `consumedClick` returns true.
 */
export function useLongPress(onHold: () => void, holdMs = HOLD_MS) {
  const press = useRef<Press>({ consumed: false }).current;
  const [holding, setHolding] = useState(false);
  const hold = useEffectEvent(onHold);

  useEffect(() => () => clearTimeout(press.timer), [press]);

  const abandon = () => {
    clearTimeout(press.timer);
    press.start = undefined;
    setHolding(false);
  };
  const release = (event: PointerEvent) => {
    if (event.pointerId === press.start?.pointer) abandon();
  };

  return {
    holding,
    consumedClick: () => press.consumed,
    handlers: {
      onPointerDown(event: PointerEvent) {
        if (event.button !== 0 || press.start) return;
        clearTimeout(press.timer);
        press.consumed = false;
        press.start = { pointer: event.pointerId, x: event.clientX, y: event.clientY };
        setHolding(true);
        press.timer = setTimeout(() => {
          press.consumed = true;
          abandon();
          haptics.fire("medium");
          hold();
        }, holdMs);
      },
      onPointerMove(event: PointerEvent) {
        const { start } = press;
        if (event.pointerId !== start?.pointer) return;
        if (Math.hypot(event.clientX - start.x, event.clientY - start.y) <= SLOP_PX) return;
        press.consumed = true;
        abandon();
      },
      onPointerUp: release,
      onPointerLeave: release,
      onPointerCancel: release,
      onContextMenu: (event: SyntheticEvent) => event.preventDefault(),
    },
  };
}
