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
/** How far a finger may roll before the press is a drag. */
const SLOP_PX = 10;

interface Press {
  /** The finger that is down; absent once it lifted, strayed or held long enough. */
  start?: { pointer: number; x: number; y: number };
  timer?: ReturnType<typeof setTimeout>;
  /** The press held or strayed, so the click that ends it means nothing. */
  consumed: boolean;
}

/** Tells a long press from a tap. Attach `handlers` and let clicks pass only when not consumed. */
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
