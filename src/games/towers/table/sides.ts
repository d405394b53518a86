/** Seat colours: teal connects left and right, coral top and bottom. */
export const SIDES = [
  { color: "#2fd6c4", dark: "#146e69", light: "#69eee0" },
  { color: "#ff806a", dark: "#8b3f3b", light: "#ffaa96" },
] as const;
