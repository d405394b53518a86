/*
 * Runs one progress sync per account token and shows its outcome as toasts and a conflict dialog.
 * Statuses flow from the sync through `hear` into state, and the player's choice flows back
 * through the ref. A conflict found on another screen waits in state until the player reaches an
 * arrival screen.
 */
import { useEffect, useEffectEvent, useRef, useState } from "react";
import { isDevicePath } from "@/catalog/accessClass";
import { paths } from "@/catalog/paths";
import { latePart } from "@/core/defer/latePart";
import { useAppLocation } from "@/navigation/router";
import { useToast } from "@/ui/toasts/useToast";
import type { SaveConflict } from "./accountSlots";
import { createProgressSync, type ProgressSync, type SyncStatus } from "./progressSync";

const SaveChoice = latePart(
  () => import("./SaveChoice"),
  "SaveChoice",
  ({ conflict }) => conflict !== null,
);

/** The conflict dialog appears only on these screens, where it interrupts nothing. */
const ARRIVALS: readonly string[] = [paths.home, paths.games];

/** Syncs the games saved on this device with the account of this token. */
export function GameProgressSync({ token }: { token: string }) {
  const { pathname } = useAppLocation();
  const playing = isDevicePath(pathname);
  const toast = useToast();
  const sync = useRef<ProgressSync | null>(null);
  const [conflict, setConflict] = useState<SaveConflict | null>(null);

  const hear = useEffectEvent((status: SyncStatus) => {
    // Any other status clears the conflict. This comes before the `playing` check, so a conflict
    // found during a game is kept although toasts are held back.
    setConflict(status.state === "conflict" ? status : null);
    if (playing) return;
    if (status.state === "failed") {
      toast({ messageKey: "solo.sync.failed", icon: "warning", tone: "danger" });
    } else if (status.state === "saved") {
      toast({ messageKey: "solo.sync.saved", icon: "check", tone: "success" });
    }
  });
  const open = useEffectEvent(() => createProgressSync(token, (status) => hear(status), playing));

  // biome-ignore lint/correctness/useExhaustiveDependencies: restarts for another account.
  useEffect(() => {
    const started = open();
    sync.current = started;
    return () => started.stop();
  }, [token]);

  // On mount this repeats the value that `open` has passed, which changes nothing. A later change
  // from true to false starts a refresh.
  useEffect(() => sync.current?.play(playing), [playing]);

  return (
    <SaveChoice
      conflict={ARRIVALS.includes(pathname) ? conflict : null}
      onChoose={(slot, keep) => sync.current?.resolve(slot, keep)}
      onLater={() => setConflict(null)}
    />
  );
}
