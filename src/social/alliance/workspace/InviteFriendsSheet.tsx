/*
 * Lets a member pick friends to invite to the alliance. The sheet is only a shell; the inner
 * component loads the friends, removes those who already belong, and filters the rest by the
 * search text. Friends with a pending invitation stay in the list, marked as sent. Invitations go
 * through the run function of the caller, whose busy key shows which row is being saved.
 */
import { useState } from "react";
import { matchesSearch } from "@/catalog/searchText";
import type { AllianceMember } from "@/domain/alliances";
import { useTranslation } from "@/i18n/useTranslation";
import { PlayerRow } from "@/ui/avatars/PlayerRow";
import { PillButton } from "@/ui/buttons/PillButton";
import { SearchField } from "@/ui/controls/SearchField";
import { Icon } from "@/ui/icons/Icon";
import { Sheet } from "@/ui/overlays/Sheet";
import { EmptyState } from "@/ui/surfaces/EmptyState";
import { ListSkeleton } from "@/ui/surfaces/ListSkeleton";
import { RetryState } from "@/ui/surfaces/RetryState";
import { useFriends } from "../../friends/useFriends";
import { type AlliancePending, allianceApi } from "../allianceApi";
import type { AllianceRun } from "../useAllianceRun";

interface InviteFriendsProps extends AllianceRun {
  allianceId: string;
  members: readonly AllianceMember[];
  invitations: AlliancePending["invitations"];
}

interface InviteFriendsSheetProps extends InviteFriendsProps {
  open: boolean;
  onClose: () => void;
}

export function InviteFriendsSheet({ open, onClose, ...rest }: InviteFriendsSheetProps) {
  const { t } = useTranslation();
  return (
    <Sheet fitKeyboard open={open} title={t("alliance.inviteFriends")} onClose={onClose}>
      <InviteFriends {...rest} />
    </Sheet>
  );
}

function InviteFriends({ allianceId, members, invitations, busy, run }: InviteFriendsProps) {
  const { t } = useTranslation();
  const { overview, failed, refresh } = useFriends();
  const [query, setQuery] = useState("");
  const belongs = new Set(members.map(({ publicId }) => publicId));
  // An invitation may lack its invitee; it then adds undefined to the set, which matches no
  // friend.
  const invited = new Set(invitations.map(({ invitee }) => invitee?.publicId));
  // Stays undefined until the friends have loaded, which keeps "not loaded yet" apart from "nobody
  // left to invite".
  const candidates = overview?.friends.filter(({ publicId }) => !belongs.has(publicId));
  const wanted = query.trim().replace(/^@/, "");
  const found = candidates?.filter(({ name, username }) =>
    matchesSearch(wanted, [name, username ?? ""]),
  );

  // found is missing only while there is no overview. Once friends are there, a failure no longer
  // replaces the list.
  if (!found) {
    return failed ? (
      <RetryState message={t("alliance.invitePicker.failed")} onRetry={refresh} />
    ) : (
      <ListSkeleton rows={3} />
    );
  }
  // Tests candidates and not found: a search without a match must keep the field on screen, so
  // that the text can be changed.
  if (candidates?.length === 0) {
    return <EmptyState icon="friends" tone="info" title={t("alliance.noFriendsToInvite")} />;
  }
  // Each button compares busy with the same key that it passes to run, "invite:" and the friend's
  // id. The two must stay equal, or the pressed row won't show its progress.
  return (
    <div className="flex flex-col gap-ds-row">
      <SearchField label={t("alliance.invitePicker.search")} value={query} onChange={setQuery} />
      {found.length === 0 && (
        <p role="status" className="text-center text-ds-muted text-ds-sm">
          {t("alliance.invitePicker.noMatch")}
        </p>
      )}
      <ul className="flex flex-col gap-2">
        {found.map((friend) => (
          <PlayerRow key={friend.publicId} card={friend}>
            {invited.has(friend.publicId) ? (
              <span className="flex items-center gap-1 text-ds-sm text-ds-success">
                <Icon name="check" size="sm" />
                {t("alliance.invitePicker.sent")}
              </span>
            ) : (
              <PillButton
                tone="primary"
                icon="addFriend"
                label={t("alliance.invite")}
                busy={busy === `invite:${friend.publicId}`}
                onClick={() =>
                  void run(
                    `invite:${friend.publicId}`,
                    () => allianceApi.invite(allianceId, friend.publicId),
                    { success: "alliance.done.invited" },
                  )
                }
              />
            )}
          </PlayerRow>
        ))}
      </ul>
    </div>
  );
}
