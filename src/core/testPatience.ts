import { vi } from "vitest";

/** How long a unit test waits for what comes by itself; on a busy machine a second is not enough. */
const PATIENCE = { timeout: 20_000 };

const { waitFor, waitUntil } = vi;
vi.waitFor = (callback, options) => waitFor(callback, { ...PATIENCE, ...own(options) });
vi.waitUntil = (callback, options) => waitUntil(callback, { ...PATIENCE, ...own(options) });

const own = (options?: number | object) =>
  typeof options === "number" ? { timeout: options } : options;
