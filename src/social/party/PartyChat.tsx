/*
 * Connects the chat of one party to the shared conversation component. Lines, older pages and
 * sending come from `usePartyChat`, and reporting a message goes through `useLineReport`, whose
 * press handler is given to the lines and whose dialog is shown as a layer above them. A failed
 * send is explained in a toast here.
 */
import { isRecord } from "@/core/isRecord";
import { safeLocaleKey } from "@/i18n/texts";
import { useTranslation } from "@/i18n/useTranslation";
import { useToast } from "@/ui/toasts/useToast";
import { Conversation } from "../chat/Conversation";
import { MessageLine } from "../chat/MessageLine";
import { useLineReport } from "../chat/useLineReport";
import { useOpenPlayerProfile } from "../friends/useOpenPlayerProfile";
import { reportApi } from "../reports/reports";
import { usePartyChat } from "./usePartyChat";

export function PartyChat({ partyId }: { partyId: string }) {
  const { t } = useTranslation();
  const pushToast = useToast();
  const openProfile = useOpenPlayerProfile();
  const { lines, older, setFollowing, isMine, send } = usePartyChat(partyId);
  // The id of the reported line and the chosen reason go to the endpoint for party messages.
  const report = useLineReport(({ id }, reason) => reportApi.partyMessage(id, reason));

  return (
    <Conversation
      label={t("party.chat.title")}
      lines={lines}
      older={older}
      onFollowChange={setFollowing}
      empty={<p className="text-center text-ds-muted text-ds-sm">{t("party.chat.empty")}</p>}
      composer={{
        async send(kind, body) {
          // The inner `send` is the one from `usePartyChat`; this method wraps it to handle
          // failures.
          const { ok, data } = await send(kind, body);
          if (!ok) {
            const icon = kind === "text" ? "send" : "emoji";
            // The body of a failed response may have any shape, so `message` is read only from a
            // record. `safeLocaleKey` gets the generic error as the fallback.
            const reason = isRecord(data) && data.message;
            const messageKey = safeLocaleKey(reason, "party.errors.generic");
            pushToast({ icon, messageKey, tone: "danger" });
          }
          // The composer gets the result too, so it can tell a failed message from a sent one.
          return ok;
        },
        placeholder: t("party.chat.placeholder"),
        sendLabel: t("party.chat.send"),
      }}
      layers={report.dialog}
    >
      {(line) => (
        <MessageLine
          key={line.id}
          line={line}
          mine={isMine(line)}
          press={report.press}
          onOpenProfile={openProfile}
          stickerSize="size-20"
        />
      )}
    </Conversation>
  );
}
