import { vi } from "vitest";

/**
 * Raises the default timeout of `waitFor` and `waitUntil`: one second isn't enough on a busy
 * machine.
 */
const PATIENCE = { timeout: 20_000 };

const { waitFor, waitUntil } = vi;
vi.waitFor = (callback, options) => waitFor(callback, { ...PATIENCE, ...own(options) });
vi.waitUntil = (callback, options) => waitUntil(callback, { ...PATIENCE, ...own(options) });

const own = (options?: number | object) =>
  typeof options === "number" ? { timeout: options } : options;
