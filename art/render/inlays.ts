/** Rendered pictures inside SVG diagrams, so that a diagram shows the same pieces as the table. */
import type { Picture } from "./picture";

/** Pixels per unit of the drawing. Screens with a high pixel density need more than one. */
const PIXELS_PER_UNIT = 1.5;

/** The placeholder in a drawing for the picture `name`, shown `width` units wide. */
export const inlayAddress = (name: string, width: number): string =>
  `inlay:${name}@${Math.round(width)}`;

const INLAY = /inlay:([^"@]+)@(\d+)/g;

/** The pictures that a drawing refers to. */
export const inlaysOf = (svg: string, pictures: readonly Picture[]): Picture[] => {
  const names = new Set([...svg.matchAll(INLAY)].map(([, name]) => name));
  return pictures.filter(({ name }) => names.has(name));
};

/** Replaces the placeholders in a drawing by pictures, which `render` makes in the size needed. */
export async function withInlays(
  { svg, inlays = [] }: Picture,
  render: (inlay: Picture, width: number, height: number) => Promise<Buffer>,
): Promise<string> {
  const files = new Map<string, string>();
  for (const [address, name, width] of svg.matchAll(INLAY)) {
    if (files.has(address)) continue;
    const inlay = inlays.find((each) => each.name === name);
    if (!inlay) throw new Error(`no picture ${name} to lay in`);
    const pixels = Math.round(Number(width) * PIXELS_PER_UNIT);
    const file = await render(inlay, pixels, Math.round((pixels * inlay.height) / inlay.width));
    files.set(address, `data:image/webp;base64,${file.toString("base64")}`);
  }
  return svg.replace(INLAY, (address) => files.get(address)!);
}
