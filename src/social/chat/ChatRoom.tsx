import "./chat.css";
import { type MouseEvent, type ReactNode, type Ref, useId } from "react";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { IconButton } from "@/ui/buttons/IconButton";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { Icon, type IconName } from "@/ui/icons/Icon";
import { ScreenPattern } from "@/ui/navigation/ScreenPattern";
import { type ChatComposerProps, type ChatDock, ComposerDock } from "./ChatComposer";

export interface ChatJump {
  /** Number of new messages below the visible ones. */
  count: number;
  away: boolean;
  label: string;
  onJump: () => void;
}

interface ChatRoomProps {
  title?: string;
  icon?: IconName;
  emblem?: ReactNode;
  status?: ReactNode;
  /** Replaces the built-in header; null for none. */
  header?: ReactNode;
  label?: string;
  dock?: ChatDock;
  /** The scrolling element. */
  messagesRef?: Ref<HTMLDivElement>;
  children: ReactNode;
  jump?: ChatJump;
  composerAccessory?: ReactNode;
  /** Omit it for read-only rooms. */
  composer?: Omit<ChatComposerProps, "dock">;
  /** Sheets and dialogs. */
  layers?: ReactNode;
  className?: string;
}

/** The frame of every chat. */
export function ChatRoom({
  title,
  icon,
  emblem,
  status,
  header,
  label,
  dock = "drawer",
  messagesRef,
  children,
  jump,
  composerAccessory,
  composer,
  layers,
  className,
}: ChatRoomProps) {
  const titleId = useId();
  const hasOwnHeader = header === undefined && title !== undefined;
  const inDrawer = dock === "drawer";
  return (
    <section
      aria-labelledby={hasOwnHeader ? titleId : undefined}
      aria-label={hasOwnHeader ? undefined : (label ?? title)}
      className={joinClasses("ds-chat-room", inDrawer && "ds-chat-room--drawer", className)}
    >
      {hasOwnHeader ? (
        <header className="ds-chat-room__header">
          {emblem ?? (icon && <Icon name={icon} />)}
          <div className="min-w-0">
            <h3 id={titleId} className="truncate font-extrabold">
              {title}
            </h3>
            {status && <div className="text-ds-muted text-ds-xs">{status}</div>}
          </div>
        </header>
      ) : (
        header
      )}
      <div className="ds-chat-room__body">
        {inDrawer && <ScreenPattern kind="chat" />}
        {/* biome-ignore lint/a11y/noStaticElementInteractions: the handler only keeps the focus; the buttons inside are accessible. */}
        <div
          ref={messagesRef}
          className="ds-chat-room__messages"
          // biome-ignore lint/a11y/noNoninteractiveTabindex: must be focusable to be scrolled by keyboard.
          tabIndex={0}
          onMouseDown={keepField}
        >
          <div className="ds-chat-room__column">{children}</div>
        </div>
        <div className="ds-chat-room__jump" aria-live="polite">
          {jump && <JumpControl {...jump} />}
        </div>
      </div>
      <div className="ds-chat-room__accessory">{composerAccessory}</div>
      {composer && <ComposerDock {...composer} dock={dock} />}
      {layers}
    </section>
  );
}

/** Pressing a button must not close the keyboard, because the page would move under the finger. */
function keepField(event: MouseEvent): void {
  if (event.target instanceof Element && event.target.closest("button")) event.preventDefault();
}

function JumpControl({ count, away, label, onJump }: ChatJump) {
  const { t } = useTranslation();
  const down = <Icon name="chevronUp" size="sm" className="rotate-180" />;
  if (count > 0) {
    return (
      <Button size="sm" variant="special" icon={down} onClick={onJump}>
        {label}
      </Button>
    );
  }
  if (!away) return null;
  return (
    <IconButton
      icon="chevronUp"
      label={t("chat.room.latest")}
      className="ds-chat-latest"
      onClick={onJump}
    />
  );
}
