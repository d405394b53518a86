import { createServer, preview } from "vite";
import type { TestProject } from "vitest/node";

declare module "vitest" {
  export interface ProvidedContext {
    /** The built application, with the local platform server. */
    builtUrl: string;
    /** The development server, which also serves the test pages in `e2e/pages/`. */
    devUrl: string;
  }
}

/** Starts both servers once for all journeys. */
export default async function servers(project: TestProject) {
  const { builtUrl, devUrl, close } = await startServers();
  project.provide("builtUrl", builtUrl);
  project.provide("devUrl", devUrl);
  return close;
}

export async function startServers() {
  const built = await preview({ preview: { port: 0, strictPort: false }, logLevel: "warn" });
  // A separate cache and no live reload, so that another development server doesn't interfere.
  const dev = await createServer({
    cacheDir: "node_modules/.vite/journeys",
    server: { port: 0, watch: null, hmr: false },
    logLevel: "warn",
  });
  await dev.listen();
  const builtUrl = addressOf(built.httpServer.address());
  const devUrl = addressOf(dev.httpServer?.address());
  // No bots and no automatic players, so that each journey controls who is there. Long turns,
  // because on a busy machine a board can take longer to open than a normal turn, or than the time
  // for predictions.
  for (const url of [builtUrl, devUrl]) {
    for (const control of ["bot-tables?count=0", "regulars?here=0", "patience?seconds=300"]) {
      await fetch(`${url}/__platform/${control}`, { method: "POST" });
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
