/** 0 percent returns `from`, 100 percent returns `to`. */
export function mixColors(from: number, to: number, percent: number): number {
  // Channels are mixed separately: 0 to 255 at 50 percent gives 128. Beyond 0 to 100 percent, one
  // could spill into its neighbour.
  const mixed = (shift: number) => {
    const [a, b] = [(from >> shift) & 255, (to >> shift) & 255];
    return Math.round(a + ((b - a) * percent) / 100) << shift;
  };
  return mixed(16) | mixed(8) | mixed(0);
}
