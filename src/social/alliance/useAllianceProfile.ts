/*
 * Loads an alliance's profile and its member list side by side and keeps both in React state.
 * `reload` starts the two requests under one `isUsable` check, and each answer changes only its
 * own part of the state, so the roster can fail while the profile is shown. An effect calls
 * `reload` on mount and again when `id` or `guest` changes.
 */
import { useCallback, useEffect, useState } from "react";
import { createAnswerOrder } from "@/core/requests/answerOrder";
import type { Alliance, AllianceMember } from "@/domain/alliances";
import { allianceApi } from "./allianceApi";

export interface AllianceProfileState {
  status: "loading" | "ready" | "missing" | "failed";
  alliance: Alliance | null;
  /** Null until loaded. */
  members: readonly AllianceMember[] | null;
  membersFailed: boolean;
  /** Reloads everything; the current data stays visible. */
  reload(): Promise<void>;
}

const NOT_FOUND = 404;

/** The public data of an alliance. */
export function useAllianceProfile(id: string, guest: boolean): AllianceProfileState {
  const [state, setState] = useState<Omit<AllianceProfileState, "reload">>({
    status: id === "" ? "missing" : "loading",
    alliance: null,
    members: null,
    membersFailed: false,
  });
  const [reads] = useState(createAnswerOrder);

  const reload = useCallback(async () => {
    if (id === "") return;
    setState((held) => ({
      ...held,
      ...(held.status === "failed" && { status: "loading" }),
      membersFailed: false,
    }));
    const isUsable = reads.begin();
    const profile = allianceApi.show(id, guest).then(({ ok, status, data }) => {
      if (!isUsable(ok)) return;
      const alliance = (ok && data?.alliance) || null;
      // Only a 404 removes an alliance that is already held. After another error it stays with its
      // status, and "failed" is set just when there is nothing to show.
      setState((held) => {
        if (alliance) return { ...held, status: "ready", alliance };
        if (status === NOT_FOUND) return { ...held, status: "missing", alliance: null };
        return held.alliance ? held : { ...held, status: "failed" };
      });
    });
    const roster = allianceApi.members(id, guest).then(({ ok, data }) => {
      if (!isUsable(ok)) return;
      // A successful answer without a list counts as a failure too; the earlier list is then kept.
      const members = (ok && data?.members) || null;
      setState((held) => ({
        ...held,
        members: members ?? held.members,
        membersFailed: members === null,
      }));
    });
    await Promise.all([profile, roster]);
  }, [id, guest, reads]);

  useEffect(() => {
    // Must come before `reload`, so that late answers for the previous `id` or `guest` are
    // dropped.
    reads.outdateAll();
    void reload();
  }, [reload, reads]);

  return { ...state, reload };
}
