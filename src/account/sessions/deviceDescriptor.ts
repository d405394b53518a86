/** The device's name in the list of sessions. */
export interface DeviceDescriptor {
  devicePlatform: "web" | "android" | "ios" | "unknown";
  deviceName: string;
}

/** The first match counts, because most browsers also contain the names of others. */
const BROWSERS: readonly [sign: RegExp, name: string][] = [
  [/edg\//, "Edge"],
  [/firefox|fxios/, "Firefox"],
  [/chrome|crios/, "Chrome"],
  [/safari/, "Safari"],
];

/**
 * Empty names are filtered out of the device name, so no dangling dash remains.
 */
const SYSTEMS = { android: "Android", ios: "iOS", web: "", unknown: "" };

/** Sent with every sign-in. */
export function deviceDescriptor(
  userAgent = globalThis.navigator?.userAgent ?? "",
): DeviceDescriptor {
  // The patterns and the searched words below are all lower case.
  const agent = userAgent.toLowerCase();
  const devicePlatform = platformOf(agent);
  const browser = BROWSERS.find(([sign]) => sign.test(agent))?.[1];
  const name = [browser, systemOf(agent, devicePlatform)].filter(Boolean).join(" – ");
  // Chrome on Windows gives "Chrome – Windows". If neither browser nor system is recognized, the
  // name is the platform, such as "web"; an empty user agent gives "unknown".
  return { devicePlatform, deviceName: name || devicePlatform };
}

function platformOf(agent: string): DeviceDescriptor["devicePlatform"] {
  if (!agent) return "unknown";
  if (agent.includes("android")) return "android";
  return /iphone|ipad|ipod/.test(agent) ? "ios" : "web";
}

function systemOf(agent: string, platform: DeviceDescriptor["devicePlatform"]): string {
  // Limited to the web platform because iPhones and iPads also mention "Mac OS X" in their user
  // agents.
  if (platform === "web" && /macintosh|mac os x/.test(agent)) return "macOS";
  return agent.includes("windows") ? "Windows" : SYSTEMS[platform];
}
