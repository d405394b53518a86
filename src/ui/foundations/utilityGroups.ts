/**
 * Returns the group of utilities that override each other. It knows only the utilities that the
 * application uses, because a complete table would make the first download much larger. A test
 * fails for unknown ones.
 */
export function utilityGroup(utility: string): string | undefined {
  const name = utility.replace(/^-|\/.*/g, "");
  const group = WORDS.get(name);
  if (group) return group;
  const [, start, value] = NAME_AND_VALUE.exec(name) ?? [];
  if (!start || !value) return undefined;
  if (start === "text" && TEXT_SIZE.test(value)) return "textSize";
  return (COLOURED.has(start) ? COLOUR.test(value) : SIZED.has(start)) ? start : undefined;
}

/** Maps a group to the groups that it overrides too. */
export const WIDER_GROUPS: Readonly<Record<string, string>> = {
  p: "px py pt pb ps pe",
  px: "ps pe",
  py: "pt pb",
  m: "mx my mt mb ms me",
  mx: "ms me",
  my: "mt mb",
  size: "w h",
  gap: "gap-x gap-y",
  inset: "inset-x inset-y top bottom start end left right",
  "inset-x": "start end left right",
  "inset-y": "top bottom",
  overflow: "overflow-x overflow-y",
  rounded: "rounded-t rounded-b rounded-s rounded-e",
  flex: "shrink",
  "place-items": "items justify-items",
  "place-content": "justify",
};

/** Finds the shortest name whose remainder is a valid value, as in `max-w-full`. */
const NAME_AND_VALUE =
  /^([a-z-]+?)-(\d.*|ds-.*|[[(].*|px|auto|full|none|fit|min|max|prose|[sml][mdg]|[sx]?[sl]|start|end|center|between|stretch|baseline|top|bottom|left|right|hidden|visible|white|black|transparent|current)$/;

const TEXT_SIZE = /^(ds-)?(sm|md|lg|\d?x[sl])$|^(\[\d|\(length)/;
const COLOUR = /^(ds-|\(--|\[#|white|black|transparent|current)/;

const COLOURED = new Set(["bg", "text"]);

/** Utilities with arbitrary values; the name is the group. */
const SIZED = new Set(
  (
    "p px py pt pb ps pe m mx my mt mb ms me size w h min-w min-h max-w max-h gap gap-x gap-y " +
    "inset inset-x inset-y top bottom start end left right z opacity ease duration leading " +
    "tracking rounded rounded-t rounded-b rounded-s rounded-e flex shrink grid-cols object " +
    "overflow overflow-x overflow-y items justify self place-items place-content justify-items line-clamp"
  ).split(" "),
);

/** Utilities known by their full name. */
const WORDS = new Map(
  Object.entries({
    display: "block inline inline-block flex inline-flex grid inline-grid table contents hidden",
    visibility: "visible invisible",
    position: "static relative absolute fixed sticky",
    direction: "flex-row flex-row-reverse flex-col flex-col-reverse",
    wrap: "flex-wrap flex-nowrap",
    shrink: "shrink",
    weight: "font-normal font-medium font-bold font-extrabold font-black",
    family: "font-sans font-mono",
    align: "text-start text-center text-end text-left text-right",
    balance: "text-balance text-pretty",
    case: "uppercase lowercase capitalize normal-case",
    whitespace:
      "whitespace-pre-line whitespace-normal whitespace-nowrap whitespace-pre whitespace-pre-wrap",
    fit: "object-contain object-cover object-fill object-none object-scale-down",
  }).flatMap(([group, names]) => names.split(" ").map((name) => [name, group])),
);
