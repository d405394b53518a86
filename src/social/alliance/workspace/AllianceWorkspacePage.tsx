/*
 * Decides what the member's alliance page shows for each loading state: a redirect, the workspace,
 * an error or a skeleton. An alliance that is already known stays visible during a failure, with
 * its actions disabled.
 */
import { paths } from "@/catalog/paths";
import { useSessionToken } from "@/core/session/useSession";
import { useTranslation } from "@/i18n/useTranslation";
import { Redirect } from "@/navigation/Redirect";
import { useGoBack } from "@/navigation/useGoBack";
import { ListSkeleton } from "@/ui/surfaces/ListSkeleton";
import { Panel } from "@/ui/surfaces/Panel";
import { RetryState } from "@/ui/surfaces/RetryState";
import { AllianceScene } from "../AllianceScene";
import { BackButton } from "../BackButton";
import { useMyAlliance } from "../useMyAlliance";
import { AllianceWorkspace } from "./AllianceWorkspace";

/** `/alliance/mine` */
export default function AllianceWorkspacePage() {
  // A new session token remounts the whole screen, so no state from the previous session is
  // carried over.
  return <AllianceWorkspaceScreen key={useSessionToken()} />;
}

function AllianceWorkspaceScreen() {
  const { t } = useTranslation();
  const mine = useMyAlliance({ live: true });
  const { alliance, loaded, failed, offline, refresh } = mine;
  // Calls a hook, so it has to stay above the early returns below.
  const back = <BackButton onClick={useGoBack(paths.alliance)} />;
  // Redirects only when a complete, successful load found no alliance. After a failure or offline,
  // a missing alliance may just mean missing data.
  if (loaded && !failed && !offline && !alliance) return <Redirect to={paths.alliance} />;

  // Being offline takes precedence, so only one message is shown when both apply.
  const problem = offline ? "alliance.offline" : failed ? "alliance.loadFailed" : null;
  if (alliance) {
    return (
      <AllianceScene>
        {problem && <RetryState message={t(problem)} onRetry={refresh} />}
        <AllianceWorkspace
          key={alliance.id}
          mine={mine}
          alliance={alliance}
          back={back}
          unavailable={problem !== null}
        />
      </AllianceScene>
    );
  }
  // Reached without an alliance, while loading or after a problem. Offline there is no retry
  // button.
  return (
    <AllianceScene>
      <h1 className="sr-only">{t("alliance.landing.enter")}</h1>
      <div>{back}</div>
      {offline && (
        <Panel>
          <p role="status">{t("alliance.offline")}</p>
        </Panel>
      )}
      {!offline && failed && <RetryState message={t("alliance.loadFailed")} onRetry={refresh} />}
      {!problem && <ListSkeleton rows={3} />}
    </AllianceScene>
  );
}
