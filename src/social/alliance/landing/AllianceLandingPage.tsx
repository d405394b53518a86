/*
 * Chooses between a guest view and a member view by the session token. The member view reads the
 * player's alliance with `useMyAlliance` and sends the actions of the inbox and the directory
 * through one `useAllianceRun`. Whether the player is known to have no alliance decides if
 * founding, the inbox, the join buttons and the benefits are offered. Once an alliance has been
 * founded, the page reads the membership again before it moves on to the details.
 */
import { useState } from "react";
import { paths } from "@/catalog/paths";
import { useOffline } from "@/core/connection/connectivityContext";
import { useSessionToken } from "@/core/session/useSession";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppHistory, useAppLocation } from "@/navigation/router";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { useSignInRedirect } from "@/navigation/useSignInRedirect";
import { CitadelTitle } from "@/ui/alliances/CitadelTitle";
import { Button } from "@/ui/buttons/Button";
import { Icon } from "@/ui/icons/Icon";
import { ListSkeleton } from "@/ui/surfaces/ListSkeleton";
import { PageSection } from "@/ui/surfaces/PageSection";
import { Panel } from "@/ui/surfaces/Panel";
import { RetryState } from "@/ui/surfaces/RetryState";
import { AllianceScene } from "../AllianceScene";
import { useAllianceRun } from "../useAllianceRun";
import { useMyAlliance } from "../useMyAlliance";
import { AllianceBenefits } from "./AllianceBenefits";
import { AllianceDirectory } from "./AllianceDirectory";
import { AllianceInbox } from "./AllianceInbox";
import { BoardButton } from "./BoardButton";
import { FoundAllianceSheet } from "./FoundAllianceSheet";
import { MyAllianceCard } from "./MyAllianceCard";

/** `/alliance`: the player's own alliance, and the directory. */
export default function AllianceLandingPage() {
  const token = useSessionToken();
  // The token as key remounts the member view when the session changes, so an open form or its
  // input never carries over to another session.
  return token === null ? <GuestAllianceLanding /> : <MemberAllianceLanding key={token} />;
}

/**
 * Passes neither `onRun` nor `mine`, so guests can open profiles but see no join buttons. Offline,
 * the sign-in button and the directory give way to the panel, while the benefits stay.
 */
function GuestAllianceLanding() {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  const signIn = useSignInRedirect();
  const offline = useOffline();
  return (
    <AllianceScene outside>
      <div className="contents" data-testid="alliance-guest">
        <CitadelTitle title={t("alliance.title")}>
          <p className="w-full text-ds-muted">{t("alliance.guest.body")}</p>
          {!offline && (
            <Button
              size="sm"
              variant="reward"
              icon={<Icon name="signIn" size="sm" />}
              onClick={() => signIn(paths.alliance, { reason: "social" })}
            >
              {t("alliance.guest.enter")}
            </Button>
          )}
        </CitadelTitle>
        {offline ? (
          <OfflinePanel />
        ) : (
          <PageSection title={t("alliance.directory.all")} action={<BoardButton />}>
            <AllianceDirectory guest onOpen={(id) => navigate(paths.allianceProfile(id))} />
          </PageSection>
        )}
        <AllianceBenefits />
      </div>
    </AllianceScene>
  );
}

function MemberAllianceLanding() {
  const { t } = useTranslation();
  const history = useAppHistory();
  // Identifies the history entry of this visit; `enterFounded` compares it after its wait.
  const { key } = useAppLocation();
  const navigate = useAppNavigate();
  const { alliance, invitations, applications, loaded, failed, offline, refresh, act } =
    useMyAlliance({ live: true, loadMembers: false });
  // The inbox and the directory share this pair, so each of them also sees an action that was
  // started in the other.
  const { run, busy } = useAllianceRun(act, null);
  const [founding, setFounding] = useState(false);
  /** Remounts the form after an alliance was created. */
  const [founded, setFounded] = useState(0);
  // True only when the absence of an alliance is certain. While loading or after a failure it is
  // false even though `alliance` may be null, and the directory then gets `inAlliance` as true and
  // hides its join buttons.
  const hasNone = loaded && !failed && alliance === null;

  // Runs when the player leaves the success view of the sheet. The sheet closes at once, and the
  // page changes only after the refresh.
  async function enterFounded(): Promise<void> {
    setFounding(false);
    // The new key, for example 1 after 0, discards the sheet's state. Otherwise the next opening
    // would show the success view of the alliance just founded.
    setFounded(founded + 1);
    // The next page redirects players who aren't known to have an alliance.
    await refresh();
    // The player may have gone elsewhere during the refresh. The location key then differs from
    // the captured one, and they are left where they are.
    if (history.current().location.key === key) navigate(paths.allianceDetails);
  }

  // The sheet stands outside the offline branch, so it stays mounted and keeps its input when the
  // connection drops. Applications whose alliance is null add no id to `requestedIds`: targets
  // "a1" and null give ["a1"].
  return (
    <AllianceScene outside>
      <CitadelTitle title={t("alliance.title")}>
        {hasNone && !offline && (
          <Button
            size="sm"
            variant="reward"
            icon={<Icon name="shieldPlus" size="sm" />}
            onClick={() => setFounding(true)}
          >
            {t("alliance.found")}
          </Button>
        )}
      </CitadelTitle>
      {offline ? (
        <OfflinePanel />
      ) : (
        <>
          {failed && <RetryState message={t("alliance.loadFailed")} onRetry={refresh} />}
          {!failed && !loaded && <ListSkeleton rows={1} />}
          {!failed && alliance && (
            <MyAllianceCard alliance={alliance} onOpen={() => navigate(paths.allianceDetails)} />
          )}
          {hasNone && (
            <AllianceInbox
              invitations={invitations}
              applications={applications}
              run={run}
              busy={busy}
            />
          )}
          <PageSection title={t("alliance.directory.all")} action={<BoardButton />}>
            <AllianceDirectory
              inAlliance={!hasNone}
              mine={alliance}
              requestedIds={applications.flatMap(({ alliance: target }) => target?.id ?? [])}
              busy={busy}
              onRun={run}
              onOpen={(id) => navigate(paths.allianceProfile(id))}
            />
          </PageSection>
        </>
      )}
      {hasNone && !offline && <AllianceBenefits />}
      <FoundAllianceSheet
        key={founded}
        open={founding}
        onClose={() => setFounding(false)}
        onFounded={() => void enterFounded()}
      />
    </AllianceScene>
  );
}

/**
 * Replaces the online content in both views and leads to the home page.
 */
function OfflinePanel() {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  return (
    <Panel className="grid justify-items-center gap-3">
      <p role="status">{t("alliance.offline")}</p>
      <Button size="sm" onClick={() => navigate(paths.home)}>
        {t("offline.playHere")}
      </Button>
    </Panel>
  );
}
