/** Creates SVG as text: elements, transforms and shared definitions. */

export type Svg = string;
export type Point = readonly [x: number, y: number];
type Attributes = Record<string, string | number | undefined>;

const definitions = new Map<string, Svg>();

/** Formats a number with at most two decimals, to keep files small. */
export const n = (value: number): string => String(Math.round(value * 100) / 100);

/**
 * Stores a definition (gradient, filter, clip path) and returns its id. Equal definitions share one
 * id. `svgDocument` adds the ones that a drawing uses.
 */
export function define(tag: string, attributes: Attributes, children: Svg): string {
  const text = `${write(attributes)}>${children}</${tag}>`;
  const id = `d${fingerprint(tag + text)}`;
  definitions.set(id, `<${tag} id="${id}"${text}`);
  return id;
}

/** Returns an element, such as `el("path", { d, fill })`. Undefined attributes are left out. */
export function el(tag: string, attributes: Attributes, ...children: Svg[]): Svg {
  const inner = children.join("");
  return `<${tag}${write(attributes)}${inner ? `>${inner}</${tag}>` : "/>"}`;
}

/** Groups parts under common attributes: `group({ opacity: 0.5 }, a, b)`. */
export const group = (attributes: Attributes, ...children: Svg[]): Svg =>
  el("g", attributes, ...children);

/** Moves, scales and rotates parts: `place(x, y, { scale, turn, flip }, ...parts)`. */
export function place(
  x: number,
  y: number,
  { scale = 1, turn = 0, flip = false }: { scale?: number; turn?: number; flip?: boolean },
  ...children: Svg[]
): Svg {
  const steps = [`translate(${n(x)} ${n(y)})`];
  if (turn) steps.push(`rotate(${n(turn)})`);
  if (scale !== 1 || flip) steps.push(`scale(${flip ? -scale : scale} ${scale})`);
  return group({ transform: steps.join(" ") }, ...children);
}

/** Clips parts to the outline `d`. */
export const clip = (d: string, ...children: Svg[]): Svg =>
  group({ "clip-path": `url(#${define("clipPath", {}, el("path", { d }))})` }, ...children);

/** Returns the finished document with the definitions that it uses. */
export function svgDocument(width: number, height: number, body: Svg): Svg {
  const used = new Set<string>();
  const visit = (text: Svg) => {
    for (const [, id] of text.matchAll(/#(d[0-9a-z]+)\b/g)) {
      const definition = definitions.get(id!);
      if (!definition || used.has(id!)) continue;
      used.add(id!);
      visit(definition);
    }
  };
  visit(body);
  const defs = [...used].sort().map((id) => definitions.get(id));
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}"><defs>${defs.join("")}</defs>${body}</svg>`;
}

function write(attributes: Attributes): string {
  return Object.entries(attributes)
    .filter(([, value]) => value !== undefined)
    .map(([key, value]) => ` ${key}="${typeof value === "number" ? n(value) : value}"`)
    .join("");
}

function fingerprint(text: string): string {
  let a = 0x811c9dc5;
  let b = 0x1234567;
  for (let i = 0; i < text.length; i++) {
    a = Math.imul(a ^ text.charCodeAt(i), 0x01000193);
    b = Math.imul(b ^ text.charCodeAt(i), 0x85ebca6b) ^ (b >>> 13);
  }
  return (a >>> 0).toString(36) + (b >>> 0).toString(36);
}
