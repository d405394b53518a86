/** An icon for a goal in the rules of a solo game. */
export function goalFigure(isMet: boolean, shape: "tile" | "disc"): string {
  const box = (inset: number, radius: number, paint: string) => {
    // The inset applies on both sides: 3 leaves 32 - 6 = 26. For a disc, the radius is half of
    // that, 13, which turns the square into a circle; `radius` then has no effect.
    const side = 32 - 2 * inset;
    const round = shape === "disc" ? side / 2 : radius;
    return `<rect x="${inset}" y="${inset}" width="${side}" height="${side}" rx="${round}" ${paint}/>`;
  };
  const drawing = isMet
    ? box(3, 7, 'fill="#d7b978"') +
      '<path d="m10 16.5 4.2 4.2 8-9" fill="none" stroke="#161a2c" stroke-width="3" stroke-linecap="round" stroke-linejoin="round"/>'
    : box(4, 6, 'fill="none" stroke="#c7cdd8" stroke-width="2" stroke-dasharray="4 3.5"');
  return `<svg class="qeb-goal" viewBox="0 0 32 32">${drawing}</svg>`;
}
