/*
 * Gives a member three ways to bring others into the party. The ticket shows the code and shares a
 * text with code and link, or copies it if sharing fails. Below it, the list of friends combines
 * three sources: the friends themselves, the members of the party and the open invitations.
 * Together these decide whether a friend gets a badge or an invite button. Invitations go through
 * `actions`, which the buttons also use for their busy state.
 */
import { useState } from "react";
import { paths } from "@/catalog/paths";
import { buildSettings } from "@/core/requests/buildSettings";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { PlayerRow } from "@/ui/avatars/PlayerRow";
import { Button } from "@/ui/buttons/Button";
import { copyText } from "@/ui/buttons/copyText";
import { canShareText, shareText } from "@/ui/buttons/shareText";
import { Icon } from "@/ui/icons/Icon";
import { Badge } from "@/ui/surfaces/Badge";
import { Card } from "@/ui/surfaces/Card";
import { CardList } from "@/ui/surfaces/CardList";
import { EmptyState } from "@/ui/surfaces/EmptyState";
import { ListSkeleton } from "@/ui/surfaces/ListSkeleton";
import { RetryState } from "@/ui/surfaces/RetryState";
import { CopyCode } from "@/ui/toasts/CopyCode";
import { useToast } from "@/ui/toasts/useToast";
import { useFriends } from "../friends/useFriends";
import { useOpenPlayerProfile } from "../friends/useOpenPlayerProfile";
import type { Party } from "./party";
import { partyApi } from "./partyApi";
import { useOpenInvites } from "./useOpenInvites";
import type { PartyActions } from "./usePartyActions";

interface PartyInvitationsProps {
  party: Party;
  actions: PartyActions;
}

/** Ways to invite others: code, link, or directly from the list of friends. */
export function PartyInvitations({ party, actions }: PartyInvitationsProps) {
  return (
    <div className="flex flex-col gap-ds-stack">
      <InvitationTicket code={party.code} />
      <FriendsToInvite party={party} actions={actions} />
    </div>
  );
}

function InvitationTicket({ code }: { code: string }) {
  const { t } = useTranslation();
  const pushToast = useToast();
  // Decides the icon and the label only. `send` tries to share in both cases and handles the
  // failure itself.
  const canShare = canShareText();

  async function send(): Promise<void> {
    // Built from the configured origin and not from the current address, so the link doesn't
    // depend on where the app is running.
    const link = buildSettings.siteOrigin + paths.partyJoin(code);
    const text = t("party.shareText", { code, link });
    // Copying is the fallback for a failure alone. With another result the method ends without a
    // toast.
    if ((await shareText(text)) !== "failed") return;
    // The copied text is the full message with code and link, the same as for sharing.
    const copied = await copyText(text);
    pushToast({
      icon: "copy",
      messageKey: copied ? "party.invite.copied" : "party.copyFailed",
      tone: copied ? "success" : "danger",
    });
  }

  return (
    <Card pad="lg" className="flex flex-col gap-ds-row">
      <p className="text-ds-sm text-ds-muted">{t("party.invite.hint")}</p>
      <CopyCode code={code} className="justify-between gap-3 bg-ds-sunken px-4">
        <span className="text-ds-sm text-ds-muted">{t("party.invite.code")}</span>
        <span className="flex items-center gap-2">
          <bdi dir="ltr" className="font-extrabold font-mono text-ds-lg tracking-widest">
            {code}
          </bdi>
          <Icon name="copy" size="sm" />
        </span>
      </CopyCode>
      <Button
        block
        variant="special"
        icon={<Icon name={canShare ? "share" : "copy"} size="sm" />}
        onClick={() => void send()}
      >
        {t(canShare ? "party.invite.share" : "party.invite.copyLink")}
      </Button>
    </Card>
  );
}

function FriendsToInvite({ party, actions }: PartyInvitationsProps) {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  const openProfile = useOpenPlayerProfile();
  const { overview, failed, refresh } = useFriends({ live: true });
  // Only invitations that are still open count. A friend whose invitation leaves this list gets
  // the button back.
  const invited = useOpenInvites(party.invites).map(({ publicId }) => publicId);
  const [order, setOrder] = useState<readonly string[] | null>(null);

  // The order is fixed while the sheet is open, although friends go online and offline.
  if (order === null && overview) {
    // Friends who are online come first, and an unknown state counts as offline. If `one` is
    // online and `other` isn't, the result is 0 - 1 = -1, which puts `one` first. Equal friends
    // keep their order because the sort is stable, and `toSorted` leaves the shared overview
    // unchanged.
    const byPresence = overview.friends.toSorted(
      (one, other) => Number(other.online ?? false) - Number(one.online ?? false),
    );
    // React repeats the render before it shows anything, so the empty state doesn't flash up while
    // `order` is still null.
    setOrder(byPresence.map(({ publicId }) => publicId));
  }
  // Takes the current data of each friend at the fixed position, so the online state still updates
  // in place. Removed friends drop out, and new ones appear when the list is mounted again.
  const friends = (order ?? []).flatMap(
    (id) => overview?.friends.find(({ publicId }) => publicId === id) ?? [],
  );

  const state = (publicId: string, name: string) => {
    // Membership is checked before invitations, so a friend who has joined is shown as a member
    // even if an invitation is still listed.
    if (party.members.some((member) => member.publicId === publicId)) {
      return <Badge tone="success">{t("party.invite.member")}</Badge>;
    }
    if (invited.includes(publicId)) {
      return <Badge icon={<Icon name="check" size="sm" />}>{t("party.invite.sent")}</Badge>;
    }
    // The `publicId` is passed both to `run` and to `isBusy`, so that progress appears at this
    // friend only. The other buttons are disabled meanwhile.
    return (
      <Button
        size="sm"
        variant="special"
        aria-label={t("party.invite.actionLabel", { name })}
        busy={actions.isBusy("invite", publicId)}
        disabled={actions.busy !== null}
        onClick={() => void actions.run("invite", () => partyApi.invite(publicId), publicId)}
      >
        {t("party.invite.action")}
      </Button>
    );
  };

  // An error is shown only as long as there is no overview. If a later refresh fails, the friends
  // already loaded stay visible.
  return (
    <section className="flex flex-col gap-2">
      <h3 className="font-extrabold text-ds-muted">{t("party.invite.friends")}</h3>
      {!overview && failed && <RetryState message={t("friends.loadFailed")} onRetry={refresh} />}
      {!overview && !failed && <ListSkeleton rows={3} />}
      {overview && friends.length === 0 && (
        <EmptyState
          icon="friends"
          title={t("party.invite.none")}
          action={
            <Button
              icon={<Icon name="addFriend" size="sm" />}
              onClick={() => navigate(paths.friends)}
            >
              {t("party.findFriends")}
            </Button>
          }
        />
      )}
      {friends.length > 0 && (
        <CardList>
          <ul>
            {friends.map((friend) => (
              <PlayerRow key={friend.publicId} variant="list" card={friend} onOpen={openProfile}>
                {state(friend.publicId, friend.name)}
              </PlayerRow>
            ))}
          </ul>
        </CardList>
      )}
    </section>
  );
}
