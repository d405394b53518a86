import {
  type Connect,
  createServer,
  type Plugin,
  type ResolvedConfig,
  type ViteDevServer,
} from "vite";
import type { PlatformServer } from "./platform";

/** Runs the local platform server inside the development and preview servers. */
export function platformServer(): Plugin {
  return {
    name: "platform-server",
    configureServer: (server) => attach(server.middlewares, server.httpServer, server.config),
    configurePreviewServer: (server) =>
      attach(server.middlewares, server.httpServer, server.config),
  };
}

/** Leaves out the Android packages, for which the site's host returns a placeholder. */
const REQUEST_PATHS = /^\/(api|broadcasting|storage(?!\/downloads)|__platform)\//;
const SOCKET_PATHS = /^\/app\//;

function attach(
  middlewares: Connect.Server,
  httpServer: ViteDevServer["httpServer"],
  config: ResolvedConfig,
): void {
  let loading: Promise<PlatformServer> | undefined;
  const platform = () => {
    loading ??= load(config);
    return loading;
  };
  middlewares.use((request, response, next) => {
    if (!REQUEST_PATHS.test(request.url ?? "")) return next();
    platform().then((server) => server.request(request, response), next);
  });
  httpServer?.on("upgrade", (request, socket, head) => {
    if (!SOCKET_PATHS.test(request.url ?? "")) return;
    // Nothing else handles errors of this socket yet, and an unhandled one would end the process.
    socket.on("error", () => socket.destroy());
    platform().then(
      (server) => server.upgrade(request, socket, head),
      () => socket.destroy(),
    );
  });
  httpServer?.once("listening", () => {
    platform().catch((error) => config.logger.error(`Platform server: ${error.stack}`));
  });
  httpServer?.once("close", () => loading?.then((server) => server.close()));
}

/** Loaded through a separate Vite server, so that it can use the application's modules. */
async function load({ root, mode, envDir }: ResolvedConfig): Promise<PlatformServer> {
  const loader = await createServer({
    root,
    mode,
    envDir,
    configFile: false,
    appType: "custom",
    logLevel: "error",
    resolve: { tsconfigPaths: true },
    optimizeDeps: { noDiscovery: true },
    server: { middlewareMode: true, hmr: false, ws: false, watch: null },
  });
  const { createPlatformServer } = await loader.ssrLoadModule("/devserver/platform.ts");
  const { stopServerClock } = await loader.ssrLoadModule("/devserver/clock.ts");
  const platform: PlatformServer = createPlatformServer();
  platform.populate();
  return {
    ...platform,
    close: async () => {
      stopServerClock();
      await platform.close();
      await loader.close();
    },
  };
}
