/**
 * Which utilities style the same thing, so that a later one takes the place of an earlier one. Only
 * what the kit's components set and their callers may want otherwise stands here: a table of
 * everything would be many times as heavy, and every player waits for it.
 */
export function utilityGroup(utility: string): string | undefined {
  const name = utility.replace(/^-|\/.*/g, "");
  const group = WORDS.get(name);
  if (group) return group;
  for (let end = name.lastIndexOf("-"); end > 0; end = name.lastIndexOf("-", end - 1)) {
    const start = name.slice(0, end);
    if (WITH_VALUE.has(start)) return start;
  }
  return undefined;
}

/** Group → the groups that a utility of it settles too. */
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
  flex: "shrink",
  "place-items": "items",
  "place-content": "justify",
  textSize: "leading",
};

/** Utilities that are a name and any value: each name is a group. */
const WITH_VALUE = new Set(
  (
    "p px py pt pb ps pe m mx my mt mb ms me size w h min-w min-h max-w max-h gap gap-x gap-y " +
    "inset inset-x inset-y top bottom start end left right z rounded bg shadow opacity ease " +
    "duration leading tracking items justify self place-items place-content grid-cols object " +
    "overflow overflow-x overflow-y flex shrink text"
  ).split(" "),
);

/** Utilities that are known by their whole name. */
const WORDS = new Map(
  Object.entries({
    display: "block inline flex inline-flex grid inline-grid contents hidden",
    visibility: "visible invisible",
    position: "static relative absolute fixed sticky",
    direction: "flex-row flex-row-reverse flex-col flex-col-reverse",
    wrap: "flex-wrap flex-nowrap",
    shrink: "shrink",
    weight: "font-normal font-medium font-bold font-extrabold",
    family: "font-sans font-mono",
    align: "text-start text-center text-end text-left text-right",
    balance: "text-balance text-pretty",
    textSize:
      "text-ds-2xs text-ds-xs text-ds-sm text-ds-md text-ds-lg text-ds-xl text-ds-2xl text-ds-3xl",
  }).flatMap(([group, names]) => names.split(" ").map((name) => [name, group])),
);
