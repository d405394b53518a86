import tailwindcss from "@tailwindcss/vite";
import react from "@vitejs/plugin-react";
import { defineConfig } from "vitest/config";
import { artPlugin } from "./art/plugin.ts";
import { androidShell } from "./devserver/android/shell.ts";
import { platformServer } from "./devserver/plugin.ts";
import { brotliFiles } from "./scripts/brotli.ts";
import { buildLog } from "./scripts/buildLog.ts";
import { CHUNKS, chunkPaths } from "./scripts/chunks.ts";
import { compileAhead } from "./scripts/compileAhead.ts";
import { crawlerFiles } from "./scripts/crawlerFiles.ts";
import { entryPage } from "./scripts/entryPage.ts";
import { offlineFiles } from "./scripts/offlineFiles.ts";
import { OLDEST_BROWSERS } from "./scripts/oldestBrowsers.ts";
import { fileImports, modulePreload } from "./scripts/preloads.ts";
import { publicPages } from "./scripts/publicPages.ts";
import { siteHost } from "./scripts/siteHost.ts";
import { soundsPlugin } from "./sounds/plugin.ts";
import { gameFiles } from "./src/catalog/gameFilesPlugin.ts";
import { textDownloads } from "./src/i18n/textsPlugin.ts";
import { engineSources } from "./src/runtime/engine/sourcesPlugin.ts";
import { tableTokens } from "./src/runtime/tokensPlugin.ts";
import { fontFiles } from "./src/ui/styles/fontsPlugin.ts";

const LOOPBACK = "127.0.0.1";

export default defineConfig({
  customLogger: buildLog(),
  plugins: [
    react(),
    tailwindcss(),
    engineSources(),
    gameFiles(),
    textDownloads(),
    tableTokens(),
    fontFiles(),
    entryPage(),
    chunkPaths(),
    fileImports(),
    compileAhead(),
    artPlugin(),
    soundsPlugin(),
    platformServer(),
    androidShell(),
    siteHost(),
    crawlerFiles(),
    offlineFiles(),
    publicPages(),
    brotliFiles(),
  ],
  resolve: { tsconfigPaths: true },
  server: { host: LOOPBACK },
  preview: { host: LOOPBACK },
  worker: { format: "es", rolldownOptions: { output: { hashCharacters: "hex" } } },
  build: {
    target: OLDEST_BROWSERS,
    manifest: true,
    assetsInlineLimit: 0,
    reportCompressedSize: false,
    modulePreload,
    // The game engine is a single file, larger than the default limit.
    chunkSizeWarningLimit: 700,
    rolldownOptions: {
      checks: { bundlerTimings: false },
      // Inlines constant numbers and short strings, which makes every download 1 % smaller.
      optimization: { inlineConst: { mode: "all", pass: 3 } },
      output: {
        // Keeps `const`, so that the minifier can remove unused constants.
        topLevelVar: false,
        codeSplitting: { groups: CHUNKS },
        // Short, because a first table loads hundreds of these names, and hashes don't compress.
        // Hexadecimal, because content blockers refuse files whose names end in "-ad".
        hashCharacters: "hex",
        chunkFileNames: "assets/[name]-[hash:7].js",
        assetFileNames: "assets/[name]-[hash:6][extname]",
      },
    },
  },
  test: {
    projects: [
      {
        extends: true,
        test: {
          name: "unit",
          // Tests that render pictures and sounds can take long on a busy machine.
          testTimeout: 60_000,
          hookTimeout: 60_000,
          expect: { poll: { timeout: 20_000 } },
          setupFiles: ["src/runtime/engine/testCanvas.ts", "src/core/testPatience.ts"],
          include: ["**/*.test.{ts,tsx}"],
          exclude: ["**/node_modules/**", "dist/**", "e2e/**"],
        },
      },
      {
        extends: true,
        test: {
          name: "journeys",
          include: ["e2e/**/*.test.ts"],
          globalSetup: "e2e/servers.ts",
          // Generous, because the tests can be slow on a busy machine.
          testTimeout: 400_000,
          hookTimeout: 400_000,
          expect: { poll: { timeout: 60_000 } },
          maxWorkers: 4,
          sequence: { groupOrder: 1 },
        },
      },
    ],
  },
});
