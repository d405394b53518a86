/*
 * Lists the account's signed-in devices and lets the player close one, all others or all of them.
 * Each button only stores a pending question through `ask`; the modal's confirmation runs
 * `confirm`, which passes the question to `close` and gets back a plain success flag. After that
 * the panel either leaves for the home page, because the session token is gone, or reloads the
 * list. Loading failures (`failed`) and refused closings (`refused`) share one notice.
 */
import { useState } from "react";
import { type DeviceSession, sessionsApi } from "@/account/sessions/sessionsApi";
import { signOutEverywhere } from "@/account/sessions/signOut";
import { paths } from "@/catalog/paths";
import { joinForLocale } from "@/core/joinForLocale";
import { useResource } from "@/core/requests/useResource";
import { sessionToken } from "@/core/session/sessionToken";
import { useRelativeTime } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { Button } from "@/ui/buttons/Button";
import { Icon } from "@/ui/icons/Icon";
import { SettingRow } from "@/ui/navigation/SettingRow";
import { ConfirmModal } from "@/ui/overlays/ConfirmModal";
import { Badge } from "@/ui/surfaces/Badge";
import { CardList } from "@/ui/surfaces/CardList";
import { PageSection } from "@/ui/surfaces/PageSection";
import { SectionSkeleton } from "@/ui/surfaces/SectionSkeleton";
import { FailureNotice } from "./FailureNotice";

/** The pending question. `kind` is also the last part of its text keys. */
type Closing = { kind: "revoke"; session: DeviceSession } | { kind: "revokeOthers" | "revokeAll" };

/** The devices on which the account is signed in. Remounts for a new session. */
export function SessionsPanel({ token }: { token: string }) {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  // The request belongs to this token. A failed refresh also counts as a failure here, so the
  // notice can appear above a list that is already shown.
  const { data, failed, reload } = useResource(sessionsApi.list, {
    owner: token,
    failOnRefreshError: true,
  });
  // Set when a closing didn't work. It also chooses the notice's icon and key, so the notice
  // remounts when its cause changes between loading and closing.
  const [refused, setRefused] = useState(false);
  // Never reset to null: cancelling changes only `asking`, so the modal keeps the words of the
  // last question while it closes. Before the first question its texts fall back to those of
  // "revoke".
  const [toClose, setToClose] = useState<Closing | null>(null);
  const [asking, setAsking] = useState(false);
  const [busy, setBusy] = useState(false);
  // Undefined until a list has loaded. The row for closing the others stays disabled until then,
  // and also when the current device is the only one. The row for closing all doesn't depend on
  // the list, so it can be used even if loading failed.
  const sessions = data?.sessions;

  function ask(closing: Closing): void {
    setToClose(closing);
    setAsking(true);
  }

  async function confirm(): Promise<void> {
    // Reads the stored token at the moment of the click, not at the last render. If another
    // session has replaced this one, the question was asked about the wrong devices and nothing is
    // sent. The `busy` test stops a second click from sending the request twice.
    if (!toClose || !asking || busy || sessionToken.get() !== token) return;
    setBusy(true);
    setRefused(false);
    const closed = await close(toClose);
    setBusy(false);
    setAsking(false);
    setRefused(!closed);
    // The call can end this very session, so the token is read again. This comes before the look
    // at `closed`, because without a token there is no list to reload. Replacing the history entry
    // keeps the back button from returning here.
    if (sessionToken.get() === null) navigate(paths.home, { replace: true });
    else if (closed) reload();
  }

  return (
    <PageSection title={t("sessions.title")} description={t("sessions.description")}>
      {(failed || refused) && (
        <FailureNotice
          key={String(refused)}
          icon={refused ? "signOut" : "desktop"}
          messageKey="sessions.errors.generic"
          onRetry={() => {
            // Retrying only fetches the list again; it doesn't repeat the refused closing, which
            // needs a new confirmation.
            setRefused(false);
            return reload();
          }}
          dismissible={sessions !== undefined}
        />
      )}
      {!sessions && !failed && <SectionSkeleton sections={1} rows={2} />}
      {sessions && (
        <CardList>
          {sessions.map((session) => (
            <SessionRow
              key={session.id}
              session={session}
              onClose={() => ask({ kind: "revoke", session })}
            />
          ))}
        </CardList>
      )}
      <CardList>
        <SettingRow
          icon={<Icon name="leave" />}
          label={t("sessions.revokeOthers")}
          disabled={!sessions?.some(({ current }) => !current)}
          onClick={() => ask({ kind: "revokeOthers" })}
        />
        <SettingRow
          danger
          icon={<Icon name="signOut" />}
          label={t("sessions.revokeAll")}
          onClick={() => ask({ kind: "revokeAll" })}
        />
      </CardList>
      <ConfirmModal
        open={asking}
        busy={busy}
        title={t(`sessions.${toClose?.kind ?? "revoke"}Title`)}
        description={t(`sessions.${toClose?.kind ?? "revoke"}Body`)}
        confirmLabel={t("common.confirm")}
        onConfirm={() => void confirm()}
        onClose={() => setAsking(false)}
      />
    </PageSection>
  );
}

/** Returns whether it worked. */
async function close(closing: Closing): Promise<boolean> {
  // The first two calls report success in `ok`, but signing out everywhere reports failure as
  // null, so each branch makes its own boolean.
  if (closing.kind === "revoke") return (await sessionsApi.revoke(closing.session.id)).ok;
  if (closing.kind === "revokeOthers") return (await sessionsApi.revokeOthers()).ok;
  return (await signOutEverywhere()) !== null;
}

function SessionRow({ session, onClose }: { session: DeviceSession; onClose: () => void }) {
  const { t, language } = useTranslation();
  const when = useRelativeTime();
  // A label equal to the platform says nothing more than the platform itself, so it is shown as
  // translated text: label "ios" on platform "ios" becomes `t(platformKey)`. Other labels are
  // isolated in `bdi`, because their writing direction can differ from the page's. The current
  // device gets a badge in place of the button, so it can't be closed singly from this row.
  const { platform, platformKey, label, lastUsedAt, createdAt, current } = session;
  const isPhone = platform === "android" || platform === "ios";
  return (
    <SettingRow
      className="settings-wide-row"
      icon={<Icon name={isPhone ? "phone" : "desktop"} />}
      label={label === platform ? t(platformKey) : <bdi>{label}</bdi>}
      description={joinForLocale(language, [
        lastUsedAt ? t("sessions.lastUsed", { when: when(lastUsedAt) }) : t("sessions.neverUsed"),
        createdAt && t("sessions.created", { when: when(createdAt) }),
      ])}
      control={
        current ? (
          <Badge tone="success">{t("sessions.current")}</Badge>
        ) : (
          <Button variant="neutral" size="sm" onClick={onClose}>
            {t("sessions.revoke")}
          </Button>
        )
      }
    />
  );
}
