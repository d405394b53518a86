/*
 * Checks where the realtime address comes from when settings are missing, partly given or
 * complete.
 */
import { expect, test } from "vitest";
import { readBuildSettings } from "./buildSettings";

const PAGE = "http://127.0.0.1:5173";

test.each([
  ["the page", {}, { host: "127.0.0.1", port: 5173, scheme: "http" }],
  [
    "the API",
    { VITE_API_ORIGIN: "https://api.example.ir/" },
    { host: "api.example.ir", port: 443, scheme: "https" },
  ],
  [
    "its own address",
    {
      VITE_REALTIME_HOST: "live.example.ir",
      VITE_REALTIME_PORT: "8443",
      VITE_REALTIME_SCHEME: "https",
    },
    { host: "live.example.ir", port: 8443, scheme: "https" },
  ],
])("live channels are reached at %s", (_, env, realtime) => {
  // `toMatchObject` leaves the key uncompared. In the second case the API origin names no port, so
  // https decides on 443.
  expect(readBuildSettings(env, PAGE).realtime).toMatchObject(realtime);
});
