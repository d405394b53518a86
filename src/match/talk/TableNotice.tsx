/*
 * Shows one notice and takes it through its life: open, closing, gone. The timer, Escape, a swipe
 * and both buttons all just set `open` to false. `usePresence` then keeps the element for its
 * exit, and `onDismiss` is called once `present` turns false. The caller should therefore drop the
 * notice in `onDismiss` and not earlier, or the exit is cut off.
 */
import {
  type CSSProperties,
  type FocusEvent,
  useEffect,
  useEffectEvent,
  useRef,
  useState,
} from "react";
import { systemClock } from "@/core/clock";
import { useTranslation } from "@/i18n/useTranslation";
import { StickerMessage } from "@/social/chat/StickerMessage";
import { Avatar } from "@/ui/avatars/Avatar";
import { IconButton } from "@/ui/buttons/IconButton";
import { Icon } from "@/ui/icons/Icon";
import { usePresence } from "@/ui/overlays/usePresence";
import { SeatFace } from "../shell/seats/SeatFace";
import type { SeatHolder } from "../shell/seats/seatView";
import { type ExpressionNotice, expressionText, tableReaction } from "./expressions";
import { useNoticeSwipe } from "./useNoticeSwipe";

interface TableNoticeProps {
  notice: ExpressionNotice;
  /** The sender's seat. */
  seat?: SeatHolder;
  color?: string;
  /** Called after the exit animation. */
  onDismiss: (noticeId: string) => void;
  /** Opens the sheet for a reply. */
  onOpen?: () => void;
  /** `onOpen` opens the chat instead of the reactions. */
  opensThread?: boolean;
}

const STAMP_HOLD_MS = 6000;
const WORDS_HOLD_MS = 8000;

/** A message shown for a few seconds. The timer waits while it is hovered, focused or pressed. */
export function TableNotice({
  notice,
  seat,
  color = "var(--ds-special)",
  onDismiss,
  onOpen,
  opensThread = false,
}: TableNoticeProps) {
  const { t } = useTranslation();
  const element = useRef<HTMLDivElement>(null);
  const [open, setOpen] = useState(true);
  // Set by a mouse pointer alone. A touch also fires pointer enter, but must not count as
  // hovering.
  const [hovered, setHovered] = useState(false);
  // Follows `:focus-visible`, so focus that the browser doesn't mark as visible, as is usual after
  // a mouse click, doesn't hold the timer.
  const [focused, setFocused] = useState(false);
  // The swipe handlers are spread after the element's own, so one with the same name would replace
  // the handler written here.
  const swipe = useNoticeSwipe(element, () => setOpen(false));
  const present = usePresence(open, element);
  // Reads the latest `onDismiss` and id without being a dependency, so a caller that passes a new
  // function on each render doesn't run the effect again.
  const dismiss = useEffectEvent(() => onDismiss(notice.id));

  const reaction = tableReaction(notice);
  const isSticker = notice.kind === "sticker";
  // A reaction with an unknown emoji is no stamp: it is shown as words and gets 8 seconds instead
  // of 6.
  const isStamp = reaction !== null || isSticker;
  // Drives both the timer and the `--feedback-hold` style, so the stylesheet works with the same
  // duration.
  const hold = isStamp ? STAMP_HOLD_MS : WORDS_HOLD_MS;
  const reading = hovered || focused || swipe.pressed;

  useEffect(() => {
    // The value returned by `after` serves as the effect's cleanup. Time already spent isn't kept:
    // a text hovered after 7 seconds gets its full 8 seconds again once the pointer leaves.
    if (open && !reading) return systemClock.after(hold, () => setOpen(false));
  }, [open, reading, hold]);
  useEffect(() => {
    if (!present) dismiss();
  }, [present]);

  // Must stay below the hooks, because React needs them to run in the same order on each render.
  if (!present) return null;
  const name = seat?.name ?? notice.from.name;
  const body = expressionText(notice, t);
  const dismissLabel = t("match.dismissMessage", { name, body });
  const openKey = opensThread ? "openChatNotice" : "openReactionNotice";
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: only for swiping and pausing; the buttons inside are accessible.
    <div
      ref={element}
      className="game-notice"
      data-kind={notice.kind}
      data-words={!isStamp || undefined}
      data-reading={reading || undefined}
      data-state={open ? "open" : "closed"}
      data-motion=""
      style={{ "--seat": color, "--feedback-hold": `${hold}ms` } as CSSProperties}
      onPointerEnter={(event) => setHovered(event.pointerType === "mouse")}
      onPointerLeave={() => setHovered(false)}
      onFocus={({ target }: FocusEvent<HTMLElement>) =>
        setFocused(target.matches(":focus-visible"))
      }
      onBlur={() => setFocused(false)}
      onKeyDown={(event) => {
        if (event.key !== "Escape") return;
        // Keeps this Escape from also reaching React handlers further up, which might close
        // something else.
        event.stopPropagation();
        setOpen(false);
      }}
      {...swipe.handlers}
    >
      <button
        type="button"
        className="game-notice__message"
        aria-label={onOpen ? t(`match.social.${openKey}`, { name, body }) : dismissLabel}
        onClick={() => {
          // Closes in both cases. Without `onOpen` the whole message is the dismiss button, which
          // is why it then carries the dismiss label and the close icon.
          setOpen(false);
          onOpen?.();
        }}
      >
        <span className="game-notice__face" aria-hidden="true">
          {seat ? (
            <SeatFace view={seat} />
          ) : (
            <Avatar
              url={notice.from.avatarUrl}
              avatar={notice.from.avatar}
              appearance={notice.from.appearance}
              className="size-full"
            />
          )}
        </span>
        <span dir="auto" className="game-notice__body">
          <bdi className="game-notice__name">{name}</bdi>{" "}
          {!isSticker && <span className="game-notice__text">{body}</span>}
        </span>
        {reaction && (
          <span className="game-notice__stamp" data-expression={reaction.expression}>
            {reaction.emoji}
          </span>
        )}
        {isSticker && <StickerMessage stickerKey={notice.body} className="size-11" />}
        {!onOpen && <Icon name="close" size="sm" />}
      </button>
      {onOpen && (
        <IconButton
          icon="close"
          size="sm"
          label={dismissLabel}
          className="game-notice__close"
          onClick={() => setOpen(false)}
        />
      )}
    </div>
  );
}
