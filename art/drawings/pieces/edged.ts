import { define, el, group, type Svg } from "../../kit/svg";

const ROOM = { x: "-10%", y: "-10%", width: "120%", height: "120%" };

/** Adds a thin dark outline, so that a piece stands out on a square of its own colour. */
export function edged(width: number, colour: string, ...parts: Svg[]): Svg {
  const filter = define(
    "filter",
    ROOM,
    [
      el("feMorphology", { in: "SourceAlpha", operator: "dilate", radius: width, result: "wide" }),
      el("feGaussianBlur", { in: "wide", stdDeviation: width * 0.35, result: "wide" }),
      el("feFlood", { "flood-color": colour }),
      el("feComposite", { in2: "wide", operator: "in", result: "edge" }),
      el(
        "feMerge",
        {},
        el("feMergeNode", { in: "edge" }),
        el("feMergeNode", { in: "SourceGraphic" }),
      ),
    ].join(""),
  );
  return group({ filter: `url(#${filter})` }, ...parts);
}
