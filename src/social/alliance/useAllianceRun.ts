import { useCallback, useEffectEvent, useState } from "react";
import { createAnswerOrder } from "@/core/requests/answerOrder";
import type { ApiResult } from "@/core/requests/request";
import { sessionToken } from "@/core/session/sessionToken";
import type { IconName } from "@/ui/icons/Icon";
import { useToast } from "@/ui/toasts/useToast";
import type { AllianceVerdict } from "./myAlliance";

/** Kinds of actions, with the icons of their toasts. */
export const ALLIANCE_ACTION_ICONS = {
  invite: "mailPlus",
  cancel: "mailDismiss",
  reject: "mailDismiss",
  deny: "mailDismiss",
  withdraw: "mailDismiss",
  approve: "mailCheck",
  accept: "mailCheck",
  join: "signIn",
  leave: "leave",
  transfer: "crownHost",
  role: "shieldPlus",
  kick: "removeFriend",
  disband: "trash",
} as const satisfies Record<string, IconName>;

type ActionKind = keyof typeof ALLIANCE_ACTION_ICONS;
/** Identifies a busy button: the kind, and optionally the id of its subject. */
export type AllianceActionKey = ActionKind | `${ActionKind}:${string}`;

type Operation = () => Promise<ApiResult>;

export interface AllianceRun {
  /** The running action. */
  busy: AllianceActionKey | null;
  /** Runs an action and shows the result. Returns whether it succeeded. */
  run: RunAlliance;
}

export type RunAlliance = (
  key: AllianceActionKey,
  operation: Operation,
  options?: {
    icon?: IconName;
    /** Text key of the success message. Omit it if the change is visible. */
    success?: string;
  },
) => Promise<boolean>;

/**
 * Runs the actions of a screen about alliances and shows their results as toasts. `owner` is the id
 * of the alliance. A result isn't shown if another action or another alliance has followed.
 *
 *     const { run, busy } = useAllianceRun(act, alliance.id);
 *     run("leave", () => allianceApi.leave(alliance.id));
 */
export function useAllianceRun(
  settle: (operation: Operation) => Promise<AllianceVerdict>,
  owner: string | null,
): AllianceRun {
  const pushToast = useToast();
  const [running, setRunning] = useState<{ key: AllianceActionKey; owner: string | null } | null>(
    null,
  );
  const [runs] = useState(createAnswerOrder);
  const now = useEffectEvent(() => ({ settle, owner }));

  const run = useCallback<RunAlliance>(
    async (key, operation, { icon = allianceActionIcon(key), success } = {}) => {
      const isUsable = runs.beginNew();
      const began = { owner: now().owner, token: sessionToken.get() };
      setRunning({ key, owner: began.owner });
      const verdict = await now().settle(operation);
      if (!isUsable()) return false;
      setRunning(null);
      const isSame = began.owner === now().owner && began.token === sessionToken.get();
      if (!isSame || verdict === undefined) return false;
      if (verdict !== null) pushToast({ icon, messageKey: verdict, tone: "danger" });
      else if (success) pushToast({ icon, messageKey: success, tone: "success" });
      return verdict === null;
    },
    [pushToast, runs],
  );

  return { run, busy: running?.owner === owner ? running.key : null };
}

export function allianceActionIcon(key: AllianceActionKey): IconName {
  return ALLIANCE_ACTION_ICONS[key.split(":", 1)[0] as ActionKind];
}
