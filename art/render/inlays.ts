/** Rendered pictures inside vectors: what a table shows as pixels, a diagram shows as the same pixels. */
import type { Picture } from "./picture";

/** Pixels for one unit of the drawing: diagrams are shown a little larger than drawn on fine screens. */
const FINENESS = 1.5;

/** How a drawing refers to the picture `name`, shown `width` units wide. */
export const inlayAddress = (name: string, width: number): string =>
  `inlay:${name}@${Math.round(width)}`;

const INLAY = /inlay:([^"@]+)@(\d+)/g;

/** Those of the pictures that a drawing refers to. */
export const inlaysOf = (svg: string, pictures: readonly Picture[]): Picture[] => {
  const names = new Set([...svg.matchAll(INLAY)].map(([, name]) => name));
  return pictures.filter(({ name }) => names.has(name));
};

/** The drawing with its inlays written into it, each made by `render` in the size it is shown in. */
export async function withInlays(
  { svg, inlays = [] }: Picture,
  render: (inlay: Picture, width: number, height: number) => Promise<Buffer>,
): Promise<string> {
  const files = new Map<string, string>();
  for (const [address, name, width] of svg.matchAll(INLAY)) {
    if (files.has(address)) continue;
    const inlay = inlays.find((each) => each.name === name);
    if (!inlay) throw new Error(`no picture ${name} to lay in`);
    const pixels = Math.round(Number(width) * FINENESS);
    const file = await render(inlay, pixels, Math.round((pixels * inlay.height) / inlay.width));
    files.set(address, `data:image/webp;base64,${file.toString("base64")}`);
  }
  return svg.replace(INLAY, (address) => files.get(address)!);
}
