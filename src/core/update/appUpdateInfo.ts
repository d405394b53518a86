import type { NativeIdentity } from "../native/nativeIdentity";
import { createStore } from "../store";
import { useStore } from "../useStore";

/** Versions and updates, as shown in the settings. */
export interface AppUpdateInfo {
  installed: NativeIdentity | null;
  nativeVersion: string | null;
  contentVersion: string | null;
  /** Version code of the newest Android build. */
  latestNative: number | null;
  apkCheck: UpdateCheck | "required";
  contentCheck: UpdateCheck;
  /** Version of the bundle that is used from the next start on. */
  pendingContent: string | null;
}

export type UpdateCheck =
  "unchecked" | "checking" | "current" | "available" | "unknown" | "unavailable";

const appUpdateInfo = createStore<AppUpdateInfo>({
  installed: null,
  nativeVersion: null,
  contentVersion: null,
  latestNative: null,
  apkCheck: "unchecked",
  contentCheck: "unchecked",
  pendingContent: null,
});

export function useAppUpdateInfo(): AppUpdateInfo {
  return useStore(appUpdateInfo);
}

/** Doesn't notify listeners if nothing changes. */
export function patchAppUpdateInfo(fields: Partial<AppUpdateInfo>): void {
  const held = appUpdateInfo.get();
  const next = { ...held, ...fields };
  if (JSON.stringify(next) !== JSON.stringify(held)) appUpdateInfo.set(next);
}
