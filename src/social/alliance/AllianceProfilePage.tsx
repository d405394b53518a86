/*
 * Shows one alliance to guests, other players and its own members. The page itself deals with
 * being offline; the view below it combines two sources, the alliance's profile and the player's
 * own membership. If they disagree, the profile is loaded again. The main button is chosen from
 * both, and a join updates the membership first and the profile second.
 */
import { type ReactNode, useEffect, useState } from "react";
import { paths } from "@/catalog/paths";
import { useOffline } from "@/core/connection/connectivityContext";
import { useSessionToken } from "@/core/session/useSession";
import type { Alliance } from "@/domain/alliances";
import { useShortDate } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { useRouteParams } from "@/navigation/router";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { useGoBack } from "@/navigation/useGoBack";
import { useSignInRedirect } from "@/navigation/useSignInRedirect";
import { AllianceHeader } from "@/ui/alliances/AllianceHeader";
import { POLICY_LOOKS } from "@/ui/alliances/allianceLooks";
import { Button } from "@/ui/buttons/Button";
import { Icon } from "@/ui/icons/Icon";
import { Badge } from "@/ui/surfaces/Badge";
import { CardList } from "@/ui/surfaces/CardList";
import { ListSkeleton } from "@/ui/surfaces/ListSkeleton";
import { PageHeading } from "@/ui/surfaces/PageHeading";
import { Panel } from "@/ui/surfaces/Panel";
import { RetryState } from "@/ui/surfaces/RetryState";
import { Skeleton } from "@/ui/surfaces/Skeleton";
import { Toast } from "@/ui/toasts/Toast";
import { useOpenPlayerProfile } from "../friends/useOpenPlayerProfile";
import { LateReportDialog } from "../reports/LateReportDialog";
import { reportApi } from "../reports/reports";
import { AllianceHeaderMenu } from "./AllianceHeaderMenu";
import { AllianceRoster } from "./AllianceRoster";
import { AllianceScene } from "./AllianceScene";
import { BackButton } from "./BackButton";
import { JoinCta } from "./JoinCta";
import { allianceJoinState } from "./roles";
import { useAllianceProfile } from "./useAllianceProfile";
import { useAllianceRun } from "./useAllianceRun";
import { type MyAllianceView, useMyAlliance } from "./useMyAlliance";

/** `/alliance/<id>`: the public page of an alliance. */
export default function AllianceProfilePage() {
  const { t } = useTranslation();
  const { allianceId = "" } = useRouteParams();
  const token = useSessionToken();
  const offline = useOffline();
  // `useGoBack` is a hook, so it's called here and not inside the offline branch. That way it runs
  // on every render, as React requires.
  const back = <BackButton onClick={useGoBack(paths.alliance)} />;
  return (
    <AllianceScene>
      {offline ? (
        <>
          <PageHeading title={t("alliance.profileTitle")} actions={back} />
          <Panel>
            <p role="status">{t("alliance.offline")}</p>
          </Panel>
        </>
      ) : (
        <AllianceProfileView key={`${allianceId} ${token}`} id={allianceId} back={back} />
      )}
    </AllianceScene>
  );
}

/**
 * The page gives this a key made of the alliance's id and the session token. If either changes,
 * React mounts a new view, so state such as an open report dialog doesn't carry over to another
 * alliance or account.
 */
function AllianceProfileView({ id, back }: { id: string; back: ReactNode }) {
  const { t } = useTranslation();
  const guest = useSessionToken() === null;
  const openProfile = useOpenPlayerProfile();
  // Members aren't requested here, because the roster below uses those from `useAllianceProfile`.
  const mine = useMyAlliance({ loadMembers: false });
  const { status, alliance, members, membersFailed, reload } = useAllianceProfile(id, guest);
  const [reporting, setReporting] = useState(false);

  // Reload if the player's membership has changed meanwhile.
  const isMember = mine.alliance?.id === id;
  // Compares only when both sources are there. For example, if the player has joined meanwhile,
  // `isMember` is true while `alliance.viewer` is still null: true !== false, so the profile is
  // outdated. While the membership is loading, nothing counts as outdated.
  const isOutdated = mine.loaded && alliance !== null && isMember !== (alliance.viewer !== null);
  useEffect(() => {
    // Runs when `isOutdated` or `reload` changes, not on every render. An answer that still
    // disagrees therefore doesn't by itself start another request.
    if (isOutdated) void reload();
  }, [isOutdated, reload]);

  // A failure to load the player's own membership doesn't hide the profile. The message appears
  // above whichever content is shown, and its retry concerns the membership only.
  const notice = mine.failed && (
    <Toast icon="alliance" messageKey="alliance.loadFailed" onRetry={mine.refresh} />
  );
  // Besides the states without a profile, this rules out a null `alliance` for all code below.
  if (status !== "ready" || !alliance) {
    return (
      <>
        {notice}
        <PageHeading title={t("alliance.profileTitle")} actions={back} />
        {status === "loading" && <ListSkeleton rows={2} />}
        {status === "failed" && (
          <RetryState message={t("alliance.profileLoadFailed")} onRetry={reload} />
        )}
        {status === "missing" && <Panel rise>{t("alliance.notFound")}</Panel>}
      </>
    );
  }
  // For a member, the copy from `useMyAlliance` takes precedence over the profile. The header, the
  // panel and the main button then follow a change of membership even before the profile has been
  // loaded again.
  const shown = isMember && mine.alliance ? mine.alliance : alliance;
  const disbanded = shown.status === "disbanded";
  // Reporting needs a session, and members can't report their own alliance. When this is false,
  // the menu gets no callback and leaves out the row.
  const mayReport = !guest && !shown.viewer && !disbanded;
  return (
    <>
      {notice}
      <AllianceHeader
        compact
        alliance={shown}
        back={back}
        status={
          disbanded && (
            <Badge size="sm" tone="danger">
              {t("alliance.disbanded")}
            </Badge>
          )
        }
        actions={
          <AllianceHeaderMenu
            alliance={shown}
            onReport={mayReport ? () => setReporting(true) : undefined}
          />
        }
      />
      <AboutPanel alliance={shown} />
      {!disbanded && (
        <>
          <CallToAction alliance={shown} guest={guest} mine={mine} reload={reload} />
          {members ? (
            <AllianceRoster
              alliance={shown}
              members={members}
              me={mine.me}
              title={t("alliance.members")}
              onOpenProfile={openProfile}
            />
          ) : membersFailed ? (
            <RetryState message={t("alliance.roster.loadFailed")} onRetry={reload} />
          ) : (
            <CardList>
              <ListSkeleton joined rows={3} />
            </CardList>
          )}
        </>
      )}
      <LateReportDialog
        open={reporting}
        title={shown.name}
        onSubmit={(reason) => reportApi.alliance(id, reason)}
        onClose={() => setReporting(false)}
      />
    </>
  );
}

/**
 * Trims the description first, so one made only of spaces gets the same placeholder text as a
 * missing one. The join policy is left out for a disbanded alliance, which nobody can join.
 */
function AboutPanel({ alliance }: { alliance: Alliance }) {
  const { t } = useTranslation();
  const shortDate = useShortDate();
  const { description, createdAt, joinPolicy, status } = alliance;
  const text = description?.trim();
  return (
    <Panel className="flex flex-col gap-2 text-ds-sm">
      <h2 className="font-extrabold text-ds-md">{t("alliance.about.title")}</h2>
      {text ? (
        <p dir="auto" className="whitespace-pre-line wrap-anywhere">
          {text}
        </p>
      ) : (
        <p className="text-ds-muted">{t("alliance.noDescription")}</p>
      )}
      {createdAt !== null && (
        <p className="flex items-center gap-2 text-ds-muted">
          <Icon name="calendar" size="sm" />
          {t("alliance.header.founded", { date: shortDate(createdAt) })}
        </p>
      )}
      {status !== "disbanded" && (
        <p className="flex items-center gap-2 text-ds-muted">
          <Icon name={POLICY_LOOKS[joinPolicy].icon} size="sm" />
          {t(`alliance.about.policy.${joinPolicy}`)}
        </p>
      )}
    </Panel>
  );
}

interface CallToActionProps {
  alliance: Alliance;
  guest: boolean;
  mine: MyAllianceView;
  /**
   * Loads the profile again; `mine` is a separate source and has its own refresh.
   */
  reload: () => Promise<void>;
}

/** The main button: open, join or sign in, depending on the viewer. */
function CallToAction({ alliance, guest, mine, reload }: CallToActionProps) {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  const signIn = useSignInRedirect();
  // The profile is loaded again after the operation whatever the verdict, and the verdict is
  // handed on only once that has finished.
  const { run, busy } = useAllianceRun(async (operation) => {
    const verdict = await mine.act(operation);
    await reload();
    return verdict;
  }, alliance.id);
  // Applications whose alliance is null are dropped, because `flatMap` flattens the empty array
  // away: targets "a1" and null give ["a1"].
  const state = allianceJoinState({
    alliance,
    requestedIds: mine.applications.flatMap(({ alliance: target }) => target?.id ?? []),
    inAlliance: mine.alliance !== null,
  });

  // The order of these checks matters. A member gets the link to the alliance's own page before
  // anything about joining is considered.
  if (alliance.viewer) {
    return (
      <Button
        block
        variant="special"
        icon={<Icon name="next" size="sm" />}
        onClick={() => navigate(paths.allianceDetails)}
      >
        {t("alliance.cta.member")}
      </Button>
    );
  }
  // Only guests who could join or apply are asked to sign in. For a full alliance, for example,
  // signing in wouldn't help, so the guest falls through to the checks below.
  if (guest && (state === "join" || state === "apply")) {
    return (
      <Button
        block
        variant="reward"
        icon={<Icon name="signIn" size="sm" />}
        onClick={() => signIn(paths.allianceProfile(alliance.id), { reason: "social" })}
      >
        {t(state === "join" ? "alliance.guest.signIn" : "alliance.guest.apply")}
      </Button>
    );
  }
  // Comes before the check of `loaded`, so that a failure shows a disabled button and not a
  // placeholder for something still loading.
  if (mine.failed) {
    return (
      <Button block disabled variant="neutral">
        {t("alliance.ctaUnavailable")}
      </Button>
    );
  }
  // Until the membership is known, `mine.alliance` may be null merely because it hasn't arrived.
  // Without this wait, a player who is in another alliance could be offered to join.
  if (!mine.loaded) return <Skeleton className="h-12 w-full rounded-ds-control" />;
  return <JoinCta block alliance={alliance} cta={state} busy={busy} onRun={run} />;
}
