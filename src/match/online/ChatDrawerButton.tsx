import { useTranslation } from "@/i18n/useTranslation";
import { useChatDrawerState } from "@/social/chat/chatDrawer";
import { IconButton } from "@/ui/buttons/IconButton";
import { NavIcon } from "@/ui/navigation/NavIcon";

const MOST_COUNTED = 9;

/** In the bar over a table, where no other bar leads to what people say. */
export function ChatDrawerButton() {
  const { t } = useTranslation();
  const chat = useChatDrawerState();
  if (!chat) return null;
  return (
    <IconButton
      emblem={<NavIcon name="chat" caption={t("chat.drawer.title")} />}
      label={t("chat.drawer.open")}
      title={t("match.tools.chats")}
      badge={chat.unread}
      badgeMax={MOST_COUNTED}
      expanded={chat.isOpen}
      className="ds-header-control"
      onClick={chat.open}
    />
  );
}
