import { type FlightOptions, flyBetween } from "@/runtime/rack/flight";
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
  // Whoever deals several still measures where they go: on the page they would be in the way.
  await null;
  const back = table.el("span", { className: "qeb-dealt" });
  renderCardBack(back);
  layer.append(back);
  await flyBetween(back, from, to, options);
  back.remove();
}
