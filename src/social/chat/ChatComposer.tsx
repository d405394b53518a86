/*
 * Provides the row in which a chat message is written: a sticker button, the text field and the
 * send button. The text belongs to the caller, which gets each change through onChange and reads
 * its own value when onSubmit fires. Clicking send and pressing Enter both end in the form's
 * submit handler, which decides whether the message may go out. ComposerDock adds the wrapper that
 * places the row in a drawer or a page.
 */
import type { FormEvent, KeyboardEvent, Ref } from "react";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { IconButton } from "@/ui/buttons/IconButton";
import { TextField } from "@/ui/controls/TextField";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { Icon, type IconName } from "@/ui/icons/Icon";
import { Illustration } from "@/ui/surfaces/Illustration";
import { MESSAGE_LENGTH } from "./chatMessages";

/** Whether the room fills the drawer or is part of a page. */
export type ChatDock = "drawer" | "inline";

export interface ChatComposerProps {
  inputRef?: Ref<HTMLInputElement>;
  value: string;
  onChange: (text: string) => void;
  onSubmit: () => void;
  onStickers: () => void;
  dock?: ChatDock;
  /**
   * Defaults to "emoji" in the drawer and "sparkles" elsewhere. "emoji" is also drawn one size
   * larger.
   */
  stickerIcon?: IconName;
  placeholder: string;
  sendLabel: string;
  /**
   * Turns off the field, the stickers and sending, unlike messageDisabled, which only stops
   * sending.
   */
  disabled?: boolean;
  /**
   * Sending is disabled. The field stays enabled, because disabling it would close the keyboard.
   */
  messageDisabled?: boolean;
  stickersDisabled?: boolean;
  busy?: boolean;
  className?: string;
}

/**
 * Length from which the counter is shown. With a limit of 500 characters it would appear at 400.
 */
const COUNTED_FROM = MESSAGE_LENGTH * 0.8;

/** Key code of Enter while an input method is composing a word. */
const COMPOSING_KEY = 229;

/** The input row of a chat. */
export function ChatComposer({
  inputRef,
  value,
  onChange,
  onSubmit,
  onStickers,
  dock = "inline",
  stickerIcon = dock === "drawer" ? "emoji" : "sparkles",
  placeholder,
  sendLabel,
  disabled = false,
  messageDisabled = false,
  stickersDisabled = false,
  busy = false,
  className,
}: ChatComposerProps) {
  const { t } = useTranslation();
  const isMute = disabled || messageDisabled;
  const isEmpty = value.trim() === "";

  const submit = (event: FormEvent) => {
    // Without this the browser would submit the form itself and reload the page.
    event.preventDefault();
    // Checked here too, because Enter submits without the button, and busy isn't part of the
    // button's disabled condition.
    if (!isEmpty && !isMute && !busy) onSubmit();
  };
  const swallowComposing = (event: KeyboardEvent) => {
    const { isComposing, keyCode } = event.nativeEvent;
    // Enter that confirms a composed word must not send the message. Both signs are needed: some
    // browsers end the composition before this key event, so isComposing is already false while
    // the key code still tells.
    if (event.key === "Enter" && (isComposing || keyCode === COMPOSING_KEY)) event.preventDefault();
  };

  return (
    <form className={joinClasses("ds-chat-composer", className)} onSubmit={submit}>
      <IconButton
        icon={stickerIcon}
        size={stickerIcon === "emoji" ? "lg" : "md"}
        label={t("chat.stickers.open")}
        className="ds-chat-composer__stickers"
        disabled={disabled || stickersDisabled}
        onClick={onStickers}
      />
      <TextField
        inputRef={inputRef}
        value={value}
        onChange={onChange}
        onKeyDown={swallowComposing}
        maxLength={MESSAGE_LENGTH}
        counter={value.length >= COUNTED_FROM}
        placeholder={placeholder}
        ariaLabel={placeholder}
        autoComplete="off"
        dir="auto"
        tone="special"
        disabled={disabled}
        className="ds-chat-composer__text"
      />
      <Button
        type="submit"
        variant="special"
        aria-label={sendLabel}
        className="ds-chat-composer__send"
        disabled={isEmpty || isMute}
        busy={busy}
        // Keeps the focus in the field, so that the keyboard stays open.
        onMouseDown={(event) => event.preventDefault()}
        icon={
          dock === "drawer" ? (
            <Illustration
              name="chatSend"
              icon="arrowNext"
              size="fill"
              fallback={<Icon name="arrowNext" />}
              className="ds-chat-send-art"
            />
          ) : (
            <Icon name="send" />
          )
        }
      />
    </form>
  );
}

/**
 * The default here is "drawer", but "inline" in ChatComposer, so dock is always passed on.
 * className goes to the wrapper and not to the form.
 */
export function ComposerDock({ dock = "drawer", className, ...composer }: ChatComposerProps) {
  const place = dock === "drawer" ? "ds-chat-composer-dock" : "ds-chat-composer-inline";
  return (
    <div className={joinClasses(place, className)}>
      <ChatComposer {...composer} dock={dock} />
    </div>
  );
}
