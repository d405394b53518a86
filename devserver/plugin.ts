import type { Plugin } from "vite";

export function platformServer(): Plugin {
  return { name: "devserver" };
}
