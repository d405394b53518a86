/*
 * Shows the entry page of the alliance: a way into the chat, an optional invitation row, the group
 * ascent card and a button to the member list. It keeps no state and leaves navigation and
 * permissions to its parent.
 */
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { Icon } from "@/ui/icons/Icon";
import { NavRow } from "@/ui/navigation/NavRow";
import { CardList } from "@/ui/surfaces/CardList";
import { Illustration } from "@/ui/surfaces/Illustration";
import { useOpenChatDrawer } from "../../chat/chatDrawer";
import { GroupAscentCard } from "./GroupAscentCard";

interface AllianceHomeTabProps {
  /**
   * Needed only by GroupAscentCard, which gets the id rather than the whole alliance.
   */
  allianceId: string;
  /** Undefined for members who can't invite. */
  onInvite?: () => void;
  /**
   * AllianceWorkspace passes a switch to the members tab, so this button stays on the same page.
   */
  onMembers: () => void;
}

export function AllianceHomeTab({ allianceId, onInvite, onMembers }: AllianceHomeTabProps) {
  const { t } = useTranslation();
  // The hook returns a function, and the channel is chosen only when the row is clicked.
  const openChat = useOpenChatDrawer();
  return (
    <>
      <CardList className="ds-alliance-doors">
        <NavRow
          icon={<Illustration name="chat" icon="chat" size="fill" />}
          iconSurface="none"
          label={t("alliance.home.chat")}
          description={t("alliance.home.chatHint")}
          onClick={() => openChat("alliance")}
        />
        {onInvite && (
          <NavRow
            icon={<Illustration name="friends" icon="addFriend" size="fill" />}
            iconSurface="none"
            label={t("alliance.inviteFriends")}
            description={t("alliance.home.inviteHint")}
            onClick={onInvite}
          />
        )}
      </CardList>
      <GroupAscentCard allianceId={allianceId} />
      <div>
        <Button
          size="sm"
          variant="neutral"
          icon={<Icon name="next" size="sm" />}
          onClick={onMembers}
        >
          {t("alliance.home.allMembers")}
        </Button>
      </div>
    </>
  );
}
