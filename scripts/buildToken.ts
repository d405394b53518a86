import { createHash } from "node:crypto";
import type { Plugin } from "vite";

const PLACEHOLDER = "__QEB_BUILD_ID__";

/** Writes the build's own name, drawn from the names of its files, into the page. */
export function buildToken(): Plugin {
  return {
    name: "build-token",
    apply: "build",
    transformIndexHtml: {
      order: "post",
      handler(html, { bundle }) {
        const names = Object.keys(bundle ?? {}).sort();
        const token = createHash("sha256").update(names.join("\n")).update(html).digest("hex");
        return html.replace(PLACEHOLDER, token.slice(0, 12));
      },
    },
  };
}
