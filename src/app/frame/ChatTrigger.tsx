/*
 * Floating chat button for screens without tabs. It keeps no state: the count, the expanded flag
 * and the open action come from the frame's drawer state, and `badgeMax` limits the number shown.
 */
import "./chatTrigger.css";
import { useTranslation } from "@/i18n/useTranslation";
import type { ChatDrawerState } from "@/social/chat/chatDrawer";
import { IconButton } from "@/ui/buttons/IconButton";

const MAX_COUNTED = 9;

/** Opens the chat on screens without a tab bar. */
export function ChatTrigger({ isOpen, unread, open }: ChatDrawerState) {
  const { t } = useTranslation();
  return (
    <div className="ds-chat-drawer-trigger">
      <IconButton
        icon="chat"
        size="lg"
        label={t("chat.drawer.open")}
        badge={unread}
        badgeMax={MAX_COUNTED}
        expanded={isOpen}
        className="size-full"
        onClick={open}
      />
    </div>
  );
}
