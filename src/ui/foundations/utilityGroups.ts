/**
 * Which utilities style the same thing, so that a later one takes the place of an earlier one. Only
 * what the kit's components set and their callers may want otherwise stands here: the library's own
 * table of everything is five times as heavy, and every player waits for it.
 */

const any = () => true;
const steps = (name: string) => [{ [name]: [any] }];

const SIZES = ["2xs", "xs", "sm", "md", "lg", "xl", "2xl", "3xl"].map((step) => `ds-${step}`);

/** Utilities that are a name and a value, and nothing else begins with that name. */
const SIMPLE = [
  ...["p", "px", "py", "pt", "pb", "ps", "pe", "m", "mx", "my", "mt", "mb", "ms", "me"],
  ...["size", "w", "h", "min-w", "min-h", "max-w", "max-h", "gap", "gap-x", "gap-y"],
  ...["inset", "inset-x", "inset-y", "top", "bottom", "start", "end", "left", "right", "z"],
  ...["rounded", "bg", "shadow", "opacity", "ease", "duration", "leading", "tracking"],
  ...["items", "justify", "self", "place-items", "place-content", "grid-cols", "object"],
  ...["overflow", "overflow-x", "overflow-y"],
];

export const classGroups = {
  ...Object.fromEntries(SIMPLE.map((name) => [name, steps(name)])),
  display: ["block", "inline", "flex", "inline-flex", "grid", "inline-grid", "contents", "hidden"],
  visibility: ["visible", "invisible"],
  position: ["static", "relative", "absolute", "fixed", "sticky"],
  direction: [{ flex: ["row", "row-reverse", "col", "col-reverse"] }],
  wrap: [{ flex: ["wrap", "nowrap"] }],
  flex: steps("flex"),
  shrink: ["shrink", ...steps("shrink")],
  weight: [{ font: ["normal", "medium", "bold", "extrabold"] }],
  family: [{ font: ["sans", "mono"] }],
  align: [{ text: ["start", "center", "end", "left", "right"] }],
  textSize: [{ text: SIZES }],
  textColour: steps("text"),
};

/** What a wider utility settles too. */
export const conflictingClassGroups = {
  p: ["px", "py", "pt", "pb", "ps", "pe"],
  px: ["ps", "pe"],
  py: ["pt", "pb"],
  m: ["mx", "my", "mt", "mb", "ms", "me"],
  mx: ["ms", "me"],
  my: ["mt", "mb"],
  size: ["w", "h"],
  gap: ["gap-x", "gap-y"],
  inset: ["inset-x", "inset-y", "top", "bottom", "start", "end", "left", "right"],
  "inset-x": ["start", "end", "left", "right"],
  "inset-y": ["top", "bottom"],
  overflow: ["overflow-x", "overflow-y"],
  flex: ["shrink"],
  "place-items": ["items"],
  "place-content": ["justify"],
  textSize: ["leading"],
};
