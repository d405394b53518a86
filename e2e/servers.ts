import { createServer, preview } from "vite";
import type { TestProject } from "vitest/node";

declare module "vitest" {
  export interface ProvidedContext {
    /** The built product, with the local platform server behind it. */
    builtUrl: string;
    /** The development server: it also shows the pages that are not in the product. */
    devUrl: string;
  }
}

/** Starts both forms of the application once for all journeys. */
export default async function servers(project: TestProject) {
  const { builtUrl, devUrl, close } = await startServers();
  project.provide("builtUrl", builtUrl);
  project.provide("devUrl", devUrl);
  return close;
}

export async function startServers() {
  const built = await preview({ preview: { port: 0, strictPort: false }, logLevel: "warn" });
  // A cache of its own, and no reloads: a development server beside it must not disturb a journey.
  const dev = await createServer({
    cacheDir: "node_modules/.vite/journeys",
    server: { port: 0, watch: null, hmr: false },
    logLevel: "warn",
  });
  await dev.listen();
  const builtUrl = addressOf(built.httpServer.address());
  const devUrl = addressOf(dev.httpServer?.address());
  // What there is to watch, and who is there, is each journey's own doing. A machine that is
  // busy with other journeys may take longer to open a board than its first turn lasts, or than
  // spectators may say who will win.
  for (const url of [builtUrl, devUrl]) {
    for (const lever of ["bot-tables?count=0", "regulars?here=0", "patience?seconds=300"]) {
      await fetch(`${url}/__platform/${lever}`, { method: "POST" });
    }
  }
  return {
    builtUrl,
    devUrl,
    close: async () => {
      await Promise.all([built.close(), dev.close()]);
    },
  };
}

function addressOf(address: unknown): string {
  return `http://127.0.0.1:${(address as { port: number }).port}`;
}
