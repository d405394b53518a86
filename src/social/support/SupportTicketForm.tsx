/*
 * Edits and sends one support request. Topic and draft belong to the parent and come back as props
 * after each change, while the error message is local. The draft is turned into a sendable request
 * on each render; submitting sends that result and then either hands the ticket to `onSent` or
 * shows an error. While the request runs, `busy` locks the fields.
 */
import "@/ui/navigation/rows.css";
import { type FormEvent, useState } from "react";
import { useOffline } from "@/core/connection/connectivityContext";
import { useSessionToken } from "@/core/session/useSession";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { RadioGroup } from "@/ui/controls/RadioGroup";
import { SegmentedControl } from "@/ui/controls/SegmentedControl";
import { TextArea } from "@/ui/controls/TextArea";
import { TextField } from "@/ui/controls/TextField";
import { Icon } from "@/ui/icons/Icon";
import { Toast } from "@/ui/toasts/Toast";
import type { SupportViewProps } from "./SupportHeader";
import { SupportTopicArt } from "./SupportTopicArt";
import {
  FEEDBACK_KINDS,
  type FeedbackKind,
  GENERAL_TOPICS,
  type GeneralTopic,
  isFeedback,
  MAX_SUBJECT,
  readyToSend,
  type SupportDraft,
  type SupportTicket,
  type SupportTopic,
  supportApi,
  supportErrorKey,
  ticketIn,
} from "./support";

interface SupportTicketFormProps extends SupportViewProps {
  /**
   * Must be a general topic when `general` is set, because the radio group takes it through an
   * unchecked cast.
   */
  topic: SupportTopic;
  /** Shows the selection of topics. */
  general: boolean;
  /**
   * The text as typed. `readyToSend` does the trimming, so the fields don't change under the
   * player's cursor.
   */
  draft: SupportDraft;
  /**
   * The radio group calls it with a general topic, the segmented control with a kind of feedback.
   */
  onTopic: (topic: GeneralTopic | FeedbackKind) => void;
  /**
   * Gets a complete draft in which one field is replaced, so the parent can store it as it is.
   */
  onDraft: (draft: SupportDraft) => void;
  /** Null for guests, who can't follow their request. */
  onSent: (ticket: SupportTicket | null) => void;
}

const MAX_MESSAGE = 2000;

/**
 * The fields depend on the topic. Feedback has no subject field, as its subject is taken from the
 * message: "Louder dice \nplease" is sent with the subject "Louder dice". A game request uses the
 * subject for the game's name and makes the message optional.
 */
export function SupportTicketForm({
  topic,
  general,
  draft,
  busy,
  setBusy,
  onTopic,
  onDraft,
  onSent,
}: SupportTicketFormProps) {
  const { t } = useTranslation();
  const offline = useOffline();
  const isGuest = useSessionToken() === null;
  const [errorKey, setErrorKey] = useState<string | null>(null);
  // Null disables the send button, either offline or while something required is missing. A bug
  // report with a subject but no message gives null, whereas a game request with just the name
  // "Hokm" is ready.
  const ready = offline ? null : readyToSend(topic, draft);
  const isGame = topic === "game_request";
  // Topics without a hint of their own fall back to the general one.
  const hint = t(`support.center.hints.${topic}`, {
    defaultValue: t("support.compose.messageHint"),
  });

  async function send(event: FormEvent): Promise<void> {
    // Otherwise the browser would submit the form itself and reload the page.
    event.preventDefault();
    // Ignores a second submit while the first is running, which could create a duplicate request,
    // and narrows `ready` to non-null for the call below.
    if (busy || !ready) return;
    setBusy(true);
    setErrorKey(null);
    // Guests and members use different calls with the same arguments. What is sent is `ready`, not
    // the raw draft.
    const answer = await (isGuest ? supportApi.feedback : supportApi.open)(topic, ready);
    // Unlocks the form before the result is handled. After a failure the draft is still there, so
    // the player can send it again.
    setBusy(false);
    if (answer.ok) onSent(ticketIn(answer));
    else setErrorKey(supportErrorKey(answer.status, answer.data));
  }

  return (
    <form className="ds-support-body" onSubmit={(event) => void send(event)}>
      {general && (
        <RadioGroup<GeneralTopic>
          label={t("support.compose.topic")}
          value={topic as GeneralTopic}
          onChange={onTopic}
          disabled={busy}
          className="ds-support-topics"
          optionClassName="ds-choice-row"
          options={GENERAL_TOPICS.map((value) => ({
            value,
            content: (
              <>
                <SupportTopicArt subject={value} />
                {t(`support.topics.${value}`)}
              </>
            ),
          }))}
        />
      )}
      {isFeedback(topic) ? (
        <SegmentedControl<FeedbackKind>
          size="sm"
          label={t("support.center.feedback")}
          value={topic}
          onChange={onTopic}
          disabled={busy}
          options={FEEDBACK_KINDS.map((value) => ({ value, label: t(`support.topics.${value}`) }))}
        />
      ) : (
        <TextField
          label={t(isGame ? "support.center.gameName" : "support.compose.subject")}
          placeholder={isGame ? undefined : t(`support.compose.examples.${topic}`)}
          maxLength={MAX_SUBJECT}
          value={draft.subject}
          onChange={(subject) => onDraft({ ...draft, subject })}
          disabled={busy}
          dir="auto"
        />
      )}
      <TextArea
        label={t(isGame ? "support.center.optionalDetails" : "support.compose.message")}
        placeholder={hint}
        rows={isGame ? 2 : 4}
        maxLength={MAX_MESSAGE}
        value={draft.message}
        onChange={(message) => onDraft({ ...draft, message })}
        disabled={busy}
        dir="auto"
      />
      {isGuest && <p className="text-ds-muted text-ds-xs">{t("support.center.guestHint")}</p>}
      {offline && <p role="status">{t("support.center.offline")}</p>}
      {errorKey && <Toast icon="send" messageKey={errorKey} />}
      <Button
        type="submit"
        variant="info"
        block
        icon={<Icon name="send" size="sm" />}
        busy={busy}
        disabled={!ready}
      >
        {t("support.compose.send")}
      </Button>
    </form>
  );
}
