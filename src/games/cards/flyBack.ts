import { type FlightOptions, flyTo } from "@/runtime/rack/flight";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { renderCardBack } from "./cards";

/**
 * A card that nobody may see goes from the middle of one box to the middle of another, in a layer that
 * lies over both. Resolves when it has arrived and is gone.
 */
export async function flyBack(
  table: Pick<BaseGameModule, "el">,
  layer: HTMLElement,
  from: DOMRectReadOnly,
  to: DOMRectReadOnly,
  options: FlightOptions,
): Promise<void> {
  const back = table.el("span", { className: "qeb-dealt" });
  renderCardBack(back);
  const frame = layer.getBoundingClientRect();
  // A table may be shown smaller than it is laid out.
  const shown = frame.width / layer.offsetWidth || 1;
  back.style.left = `${(from.x + from.width / 2 - frame.x) / shown}px`;
  back.style.top = `${(from.y + from.height / 2 - frame.y) / shown}px`;
  layer.append(back);
  await flyTo(back, to, options);
  back.remove();
}
