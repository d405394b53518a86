import { useSyncExternalStore } from "react";
import { peekMe, subscribeMe } from "@/account/currentUser";
import { useTranslation } from "@/i18n/useTranslation";
import { TableTalk } from "./TableTalk";
import { useLocalExpressions } from "./useLocalExpressions";

interface SoloTalkProps {
  /** A new value clears the messages. */
  run: unknown;
  disabled: boolean;
  onOpenChange: (open: boolean) => void;
}

const ALONE = { seats: [], seatColors: [], outcome: null };

/** Reactions in a single-player game, visible only to the player. */
export function SoloTalk({ run, disabled, onOpenChange }: SoloTalkProps) {
  const { t } = useTranslation();
  const me = useSyncExternalStore(subscribeMe, peekMe, () => null);
  const { notices, send, dismiss } = useLocalExpressions(run);
  const { avatar, avatarUrl, appearance } = me ?? {};
  const sender = { publicId: null, name: t("online.you"), avatar, avatarUrl, appearance };
  return (
    <TableTalk
      table={ALONE}
      notices={notices}
      onDismiss={dismiss}
      onSend={(expression) => send(expression, sender)}
      hint={t("match.social.soloHint")}
      reactionsOnly
      disabled={disabled}
      onOpenChange={onOpenChange}
    />
  );
}
