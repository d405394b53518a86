/*
 * Builds each part on first request and passes it the platform, so parts can look up one another.
 */
import type { Platform } from "./routeGroup";

/** A platform without a network. `publish` gets all events. */
export function openPlatform(publish: Platform["publish"]): Platform {
  const parts = new Map<unknown, unknown>();
  const platform: Platform = {
    part(make) {
      // Keyed by the factory function: passing the same one again returns the same part.
      if (!parts.has(make)) parts.set(make, make(platform));
      return parts.get(make) as ReturnType<typeof make>;
    },
    publish,
    attend() {},
    expel() {},
    endSession() {},
    listen: () => () => {},
    call: async () => undefined,
    serves: () => false,
  };
  return platform;
}
