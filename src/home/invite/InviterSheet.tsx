/*
 * Shows the inviter in a sheet with one button that sends or accepts a friend request.
 * useRelationship supplies the player and the current status, and both the button and its
 * replacement text follow from that status. Once nothing can be done any more, a text takes the
 * button's place, and onSettled is passed on to run after the sheet has closed. If the sheet
 * closes earlier, onSettled isn't called.
 */
import { useTranslation } from "@/i18n/useTranslation";
import { friendToast } from "@/social/friends/friendToast";
import { befriending, useRelationship } from "@/social/friends/useRelationship";
import { Avatar } from "@/ui/avatars/Avatar";
import { PlayerName } from "@/ui/avatars/PlayerName";
import { PresenceLine } from "@/ui/avatars/PlayerRow";
import { Button } from "@/ui/buttons/Button";
import { Icon } from "@/ui/icons/Icon";
import { Sheet } from "@/ui/overlays/Sheet";
import { Skeleton } from "@/ui/surfaces/Skeleton";
import { useToast } from "@/ui/toasts/useToast";

interface InviterSheetProps {
  open: boolean;
  publicId: string;
  onClose: () => void;
  /** The sheet has gone, and there is nothing left to do about this player. */
  onSettled: () => void;
}

/** Who invited the player, and the way to make friends with them. */
export function InviterSheet({ open, publicId, onClose, onSettled }: InviterSheetProps) {
  const { t } = useTranslation();
  const notify = useToast();
  const { status, player, gone, busy, act } = useRelationship(publicId);
  // An unavailable player takes precedence over any status. An unknown status looks up the empty
  // key, finds no entry and leaves the button in place, disabled. The same lookup for pending_in
  // also finds nothing, so the request can be accepted.
  const settledKey = gone ? "friends.errors.unavailable" : SETTLED_KEYS[status ?? ""];

  async function add(): Promise<void> {
    // Chosen once before waiting, so the toast describes the action that was sent even if the
    // status changes meanwhile.
    const action = befriending(status);
    const errorKey = await act(action);
    // Undefined ends the attempt without a toast and without closing the sheet.
    if (errorKey === undefined) return;
    notify(friendToast(action, errorKey));
    // After an error the sheet stays open, so the player can try again.
    if (!errorKey) onClose();
  }

  return (
    <Sheet
      open={open}
      title={t("landing.inviter.title")}
      onClose={onClose}
      onClosed={settledKey ? onSettled : undefined}
    >
      <div className="flex flex-col items-center gap-ds-row">
        {player && (
          <>
            <Avatar
              url={player.avatarUrl}
              avatar={player.avatar}
              appearance={player.appearance}
              mark={player}
              className="size-24"
            />
            <PlayerName appearance={player.appearance} className="font-extrabold text-ds-lg">
              {player.name}
            </PlayerName>
            <PresenceLine card={player} />
          </>
        )}
        {!player && !gone && <Skeleton className="h-36 w-full rounded-ds-card" />}
        {settledKey ? (
          <p role="status">{t(settledKey)}</p>
        ) : (
          <Button
            block
            icon={<Icon name="addFriend" size="sm" />}
            busy={busy}
            disabled={status === null}
            onClick={() => void add()}
          >
            {t(status === "pending_in" ? "friends.accept" : "friends.add")}
          </Button>
        )}
      </div>
    </Sheet>
  );
}

const SETTLED_KEYS: Partial<Record<string, string>> = {
  pending_out: "friends.requested",
  friends: "friends.errors.already_friends",
  blocked: "friends.errors.you_blocked",
  self: "friends.errors.self",
};
