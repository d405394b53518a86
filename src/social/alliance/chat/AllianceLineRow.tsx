/*
 * Draws one entry of the alliance room. A system line with an activity becomes a notice with a
 * translated sentence; other lines become a regular message whose sender is shown in a badge
 * coloured by role, with a quote if it answers something. The text of a quote is chosen by a
 * function that the reply preview above the composer uses too, so both show stickers alike.
 */
import { memo } from "react";
import { isolateText } from "@/core/format";
import { useTranslation } from "@/i18n/useTranslation";
import { allianceRoleTone } from "@/ui/alliances/allianceLooks";
import { PlayerName } from "@/ui/avatars/PlayerName";
import { Badge } from "@/ui/surfaces/Badge";
import { ChatNotice } from "../../chat/ChatLog";
import { type LinePress, MessageLine } from "../../chat/MessageLine";
import { isStickerKey } from "../../chat/stickers";
import type { AllianceLine, ChatActivity, ChatReply } from "./allianceLines";

interface AllianceLineRowProps {
  line: AllianceLine;
  mine: boolean;
  /**
   * Must keep its identity between renders, like `onOpenProfile`; a new object or function would
   * make the memoized row render again.
   */
  press: LinePress;
  onOpenProfile: (publicId: string) => void;
}

/** A message or an event in the alliance's room. */
export const AllianceLineRow = memo(function AllianceLineRow({
  line,
  mine,
  press,
  onOpenProfile,
}: AllianceLineRowProps) {
  const { t } = useTranslation();
  const { kind, activity, user, replyTo } = line;
  // A system line without an activity has nothing to fill the notice with, so it falls through and
  // is drawn as an ordinary message.
  if (kind === "system" && activity) return <ActivityNotice lineId={line.id} activity={activity} />;
  // The role may be missing, in which case the badge has no title. An empty name is shown as "…".
  const { role, appearance, name } = user;
  return (
    <MessageLine
      line={line}
      mine={mine}
      press={press}
      onOpenProfile={onOpenProfile}
      quote={replyTo && <Quote reply={replyTo} />}
      sender={
        <Badge
          size="sm"
          tone={allianceRoleTone(role)}
          title={role ? t(`alliance.roles.${role}`) : undefined}
        >
          <PlayerName appearance={appearance} className="truncate">
            {name || "…"}
          </PlayerName>
        </Badge>
      }
    />
  );
});

/**
 * Checks `removed` first, so the body of a deleted message isn't shown even if the answer still
 * contains it. The separate bdi elements keep the writing direction of the name from affecting the
 * text.
 */
function Quote({ reply }: { reply: ChatReply }) {
  const { t } = useTranslation();
  return (
    <span className="ds-chat-quote">
      {reply.removed ? (
        <em>{t("chat.room.removed")}</em>
      ) : (
        <>
          <bdi className="font-bold">{reply.user?.name ?? "…"}</bdi>
          {": "}
          <bdi>{quotedText(reply.body, t("chat.stickers.one"))}</bdi>
        </>
      )}
    </span>
  );
}

/** Quotes don't contain the message's kind; a sticker has its key as text. */
export function quotedText(body: string, sticker: string): string {
  // The caller passes the word for a sticker already translated, so this stays a plain function
  // that needs no hook.
  return isStickerKey(body) ? sticker : body;
}

function ActivityNotice({ lineId, activity }: { lineId: string; activity: ChatActivity }) {
  const { t } = useTranslation();
  // The type becomes part of the text key: "member_promoted" leads to
  // `chat.room.activity.member_promoted`.
  const { type, member, actor, role } = activity;
  // A missing player gives an empty string, which suits events without an actor.
  const nameOf = (player: ChatActivity["member"]) => (player ? isolateText(player.name) : "");
  return (
    <ChatNotice lineId={lineId} icon="alliance">
      {t(`chat.room.activity.${type}`, {
        member: nameOf(member),
        actor: nameOf(actor),
        role: role ? t(`alliance.roles.${role}`) : "",
      })}
    </ChatNotice>
  );
}
