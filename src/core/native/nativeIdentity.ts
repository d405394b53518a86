import { fields, integer, oneOf } from "@/core/checks";
import { type Clock, systemClock } from "../clock";
import type { DistributionChannel } from "./distributionChannel";
import { shellPlugin } from "./nativeShell";
import { RELEASE_CHANNEL } from "./releaseChannel";

/** The installed Android build. The server requires it before the player may join a table. */
export interface NativeIdentity {
  channel: DistributionChannel;
  versionCode: number;
}

const LOAD_MS = 3000;
const MAX_VERSION_CODE = 10_000;

let kept: NativeIdentity | null = null;
let loading: Promise<NativeIdentity> | null = null;

/** Returns null until the identity has been loaded. */
export function nativeIdentity(): NativeIdentity | null {
  return kept;
}

/** Asks the shell once. After a failure the next call tries again. */
export function loadNativeIdentity(clock: Clock = systemClock): Promise<NativeIdentity> {
  if (kept) return Promise.resolve(kept);
  loading ??= askShell(clock)
    .then((identity) => {
      kept = identity;
      return identity;
    })
    .finally(() => {
      loading = null;
    });
  return loading;
}

function askShell(clock: Clock): Promise<NativeIdentity> {
  return new Promise((resolve, reject) => {
    const cancel = clock.after(LOAD_MS, () => reject(new Error("distribution_timeout")));
    Promise.resolve(shellPlugin("QebDistribution")?.getIdentity())
      .then(readIdentity)
      .then(resolve, reject)
      .finally(cancel);
  });
}

function readIdentity(answer: unknown): NativeIdentity {
  if (!isIdentity(answer)) throw new Error("distribution_mismatch");
  return answer;
}

const isIdentity = fields({
  channel: oneOf(RELEASE_CHANNEL),
  versionCode: integer(1, MAX_VERSION_CODE),
});
