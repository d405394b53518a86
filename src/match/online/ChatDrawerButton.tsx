/*
 * Draws a header button that opens the chats and shows how many are unread; both come from the
 * chat drawer's state.
 */
import { useTranslation } from "@/i18n/useTranslation";
import { useChatDrawerState } from "@/social/chat/chatDrawer";
import { IconButton } from "@/ui/buttons/IconButton";
import { NavIcon } from "@/ui/navigation/NavIcon";

const MAX_COUNTED = 9;

/** Opens the chats from a table, where no other navigation leads to them. */
export function ChatDrawerButton() {
  const { t } = useTranslation();
  const chat = useChatDrawerState();
  // Both hooks run before this return, so their order stays the same when there is no drawer.
  if (!chat) return null;
  return (
    <IconButton
      emblem={<NavIcon name="chat" caption={t("chat.drawer.title")} />}
      label={t("chat.drawer.open")}
      title={t("match.tools.chats")}
      badge={chat.unread}
      badgeMax={MAX_COUNTED}
      expanded={chat.isOpen}
      className="ds-header-control"
      onClick={chat.open}
    />
  );
}
