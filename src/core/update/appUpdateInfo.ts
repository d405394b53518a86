import type { NativeIdentity } from "../native/nativeIdentity";
import { createStore } from "../store";
import { useStore } from "../useStore";

/** What the settings screen tells about versions and updates. */
export interface AppUpdateInfo {
  /** The Android build that is installed. */
  installed: NativeIdentity | null;
  nativeVersion: string | null;
  contentVersion: string | null;
  /** Version code of the newest Android build. */
  latestNative: number | null;
  apkCheck: UpdateCheck | "required";
  contentCheck: UpdateCheck;
  /** Version that is staged for the next start. */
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

/** Merges the fields in; fields that change nothing tell nobody. */
export function patchAppUpdateInfo(fields: Partial<AppUpdateInfo>): void {
  const held = appUpdateInfo.get();
  const next = { ...held, ...fields };
  if (JSON.stringify(next) !== JSON.stringify(held)) appUpdateInfo.set(next);
}
