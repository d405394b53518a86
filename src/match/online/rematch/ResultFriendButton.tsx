/*
 * Offers to befriend the opponent or to accept their request, depending on the relationship. After
 * the player's own request, a check mark replaces the button.
 */
import { useTranslation } from "@/i18n/useTranslation";
import { befriending, useRelationship } from "@/social/friends/useRelationship";
import { IconButton } from "@/ui/buttons/IconButton";
import { Icon } from "@/ui/icons/Icon";

export function ResultFriendButton({ publicId }: { publicId: string }) {
  const { t } = useTranslation();
  const { status, busy, act } = useRelationship(publicId);

  if (status === "pending_out") return <Icon name="check" label={t("friends.requested")} />;
  // Any other status, such as an existing friendship, leaves nothing to offer.
  if (status !== "none" && status !== "pending_in") return null;
  return (
    <IconButton
      icon="addFriend"
      label={t(status === "none" ? "friends.add" : "friends.accept")}
      disabled={busy}
      onClick={() => void act(befriending(status))}
    />
  );
}
