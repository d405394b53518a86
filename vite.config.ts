import tailwindcss from "@tailwindcss/vite";
import react from "@vitejs/plugin-react";
import { defineConfig } from "vitest/config";
import { artPlugin } from "./art/plugin";
import { platformServer } from "./devserver/plugin";
import { buildToken } from "./scripts/buildToken";
import { soundsPlugin } from "./sounds/plugin";

export default defineConfig({
  plugins: [react(), tailwindcss(), buildToken(), artPlugin(), soundsPlugin(), platformServer()],
  resolve: { tsconfigPaths: true },
  server: { host: "127.0.0.1", port: 5173 },
  preview: { host: "127.0.0.1", port: 4173 },
  worker: { format: "es" },
  build: { target: "es2022", manifest: true, assetsInlineLimit: 0 },
  test: { include: ["**/*.test.{ts,tsx}"], exclude: ["node_modules", "dist", "e2e"] },
});
