import { type FlightOptions, flyBetween } from "@/runtime/rack/flight";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";

/**
 * Animates a face-down card from the centre of one box to the centre of another, inside `layer`.
 * Resolves when it has arrived and been removed.
 */
export async function flyBack(
  table: Pick<BaseGameModule, "el">,
  layer: HTMLElement,
  from: DOMRectReadOnly,
  to: DOMRectReadOnly,
  options: FlightOptions,
): Promise<void> {
  // Adds the element in a microtask, after a caller that deals several cards has measured all
  // targets. Otherwise each measurement would force a new layout.
  await null;
  // Plain: the usual ornament would be too small to see, and costs a longer layout.
  const back = table.el("span", {
    className: "qeb-dealt qeb-playing-card qeb-playing-card--back",
  });
  layer.append(back);
  await flyBetween(back, from, to, options);
  back.remove();
}
