import { useEffectEvent, useRef, useState } from "react";
import type { ApiResult } from "@/core/requests/request";
import { sessionToken } from "@/core/session/sessionToken";
import { offerPush } from "@/push/latePush";
import type { IconName } from "@/ui/icons/Icon";
import { useToast } from "@/ui/toasts/useToast";
import type { PartyView } from "./useParty";

/** The icons of the toasts. */
const ICONS = {
  create: "party",
  invite: "mailPlus",
  uninvite: "mailDismiss",
  accept: "mailCheck",
  reject: "mailDismiss",
  kick: "removeFriend",
  promote: "crownHost",
  game: "games",
  seat: "friends",
  ready: "check",
  start: "play",
  leave: "leave",
} satisfies Record<string, IconName>;

export type PartyActionKind = keyof typeof ICONS;

/** Their result isn't visible on the screen, so a toast reports it. */
const WITH_TOAST: readonly PartyActionKind[] = [
  "invite",
  "uninvite",
  "kick",
  "promote",
  "accept",
  "reject",
];
/** Their errors are shown next to the button. */
const IN_DOCK: readonly PartyActionKind[] = ["start", "ready"];

export interface PartyActions {
  /** The running action and the id of its subject. */
  busy: { kind: PartyActionKind; subject?: string } | null;
  isBusy(kind: PartyActionKind, subject?: string): boolean;
  /** Text key of the error when starting, until the party changes. */
  dockError: string | null;
  /** Returns whether it succeeded. Ignored while another action is running. */
  run(kind: PartyActionKind, request: () => Promise<ApiResult>, subject?: string): Promise<boolean>;
}

export function usePartyActions({ party, act }: PartyView): PartyActions {
  const pushToast = useToast();
  const [busy, setBusy] = useState<PartyActions["busy"]>(null);
  const running = useRef(false);
  const [refused, setRefused] = useState<{ key: string; version: number } | null>(null);
  const versionNow = useEffectEvent(() => party?.version ?? 0);

  return {
    busy,
    isBusy: (kind, subject) => busy?.kind === kind && busy.subject === subject,
    dockError: refused && refused.version === party?.version ? refused.key : null,
    async run(kind, request, subject) {
      if (running.current) return false;
      running.current = true;
      setBusy({ kind, ...(subject !== undefined && { subject }) });
      if (IN_DOCK.includes(kind)) setRefused(null);
      const token = sessionToken.get();
      const problem = await act(request);
      running.current = false;
      setBusy(null);
      const toast = { icon: ICONS[kind] };
      if (problem === null) {
        if (kind === "invite") offerPush(token);
        if (WITH_TOAST.includes(kind)) {
          pushToast({ ...toast, messageKey: `party.done.${kind}`, tone: "success" });
        }
        return true;
      }
      if (IN_DOCK.includes(kind)) setRefused({ key: problem, version: versionNow() });
      else pushToast({ ...toast, messageKey: problem, tone: "danger" });
      return false;
    },
  };
}
