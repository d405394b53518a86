/*
 * Shows the sign-in flow and then opens the screen that the player wanted. A plan made in the
 * first render holds the destination and, after an ended session, its owner. The destination
 * decides what is preloaded in idle time, what is stored for a reload and which hint the header
 * shows. After signing in, the owner decides whether the destination or the home screen opens.
 */
import { useEffect, useState } from "react";
import { endedSessionPublicId, ensureMe } from "@/account/currentUser";
import { LanguageButton } from "@/account/settings/LanguageButton";
import { SignInFlow } from "@/account/signIn/SignInFlow";
import { lateJourney } from "@/analytics/lateJourney";
import { paths } from "@/catalog/paths";
import { systemClock } from "@/core/clock";
import { savesData } from "@/core/connection/goodConnection";
import { fetchLateModules } from "@/core/defer/lateModule";
import { loadWithRetries } from "@/core/defer/lazyLoad";
import { whenIdle } from "@/core/defer/whenIdle";
import { sessionToken } from "@/core/session/sessionToken";
import { useTranslation } from "@/i18n/useTranslation";
import { splitAddress } from "@/navigation/memoryHistory";
import { useAppHistory, useAppLocation } from "@/navigation/router";
import {
  isInvitation,
  isSessionEndedState,
  signInPromptKey,
  signInReasonOf,
} from "@/navigation/signInState";
import { useGoBack } from "@/navigation/useGoBack";
import { Icon } from "@/ui/icons/Icon";
import { Logo } from "@/ui/surfaces/Logo";
import { PlayerPage } from "@/ui/surfaces/PlayerPage";
import { PlayerPanel } from "@/ui/surfaces/PlayerPanel";
import { PlayerHeader } from "../frame/AppHeader";
import { findRoute } from "../routes/findRoute";
import { invitedScreens, mainRoutes } from "../routes/firstScreens";
import { countGate } from "./countGate";
import { readLoginIntent, saveLoginIntent } from "./loginIntent";
import { destinationFromState } from "./sanitizeDestination";

/** The sign-in as a page. */
export default function LoginScreen() {
  const history = useAppHistory();
  const { state } = useAppLocation();
  const goBack = useGoBack(paths.home);
  // Kept from the first render, so that later changes of the location state or the stored intent
  // don't move the target during the sign-in.
  const [{ destination, owner }] = useState(() => planOf(state));
  useEffect(PlayerHeader.preload, []);
  useEffect(() => whenIdle(() => void fetchWhatFollows(destination)), [destination]);
  useEffect(() => {
    // Runs in an effect, after the first render, so `planOf` has already read whose session ended.
    sessionToken.acknowledgeSessionEnded();
    saveLoginIntent(destination);
  }, [destination]);
  const [reason] = useState(() => signInReasonOf(state));
  useEffect(() => {
    // A visitor who still has a session, such as one without a name, isn't counted as a guest who
    // was stopped.
    if (sessionToken.get() !== null) return;
    countGate(reason);
  }, [reason]);

  // If the plan has an owner, the signed-in player is loaded and compared with it. If no player
  // comes back, the ids differ and the home screen opens.
  async function goOn(): Promise<void> {
    lateJourney.use((journey) => journey.resume(reason));
    // If another player signs in, don't open the previous player's screen.
    const isOwner = owner === null || (await ensureMe()).me?.publicId === owner;
    // Replaces the entry, so that going back doesn't lead to the sign-in again.
    history.replace(isOwner ? destination : paths.home);
  }

  return (
    <PlayerPage pattern="profile" className="auth-page">
      <PlayerPanel>
        <SignInFlow
          headerContent={<LoginHeader destination={destination} />}
          onAuthenticated={goOn}
          onSignedOut={() => history.replace(paths.home)}
          onContinueAsGuest={goBack}
        />
      </PlayerPanel>
    </PlayerPage>
  );
}

/** Preloads the next screen while the player waits for the code. */
async function fetchWhatFollows(destination: string): Promise<void> {
  // Destinations other than invitations are looked up in the route tables, so the later routes
  // must be loaded first. The query is split off, because routes are found by path alone.
  if (!isInvitation(destination)) {
    const { pathname } = splitAddress(destination);
    const load = () => import("../routes/LaterRoutes");
    const { allLaterRoutes } = await loadWithRetries(load, systemClock);
    // Nothing is preloaded if no route matches, or if its screen is missing or has no preload.
    findRoute([...mainRoutes, ...allLaterRoutes], pathname)?.route.screen?.preload?.();
  } else if (!savesData()) {
    // One after another, so that the screens don't compete for the connection; the late modules
    // follow.
    for (const screen of invitedScreens) await screen.fetch();
    await fetchLateModules();
  }
}

/**
 * Where to go after signing in, and for whom. Without an owner, any player goes to the
 * destination.
 */
interface Plan {
  destination: string;
  /** Set if the server ended this player's session; only they return to the screen. */
  owner: string | null;
}

function planOf(state: unknown): Plan {
  // After a reload, only the stored destination is left.
  const destination = destinationFromState(state) ?? readLoginIntent() ?? paths.home;
  if (!isSessionEndedState(state)) return { destination, owner: null };
  const owner = endedSessionPublicId();
  // If it isn't known whose session ended, nobody can be compared with the owner, so everyone goes
  // home.
  return owner === null ? { destination: paths.home, owner } : { destination, owner };
}

function LoginHeader({ destination }: { destination: string }) {
  const { t } = useTranslation();
  // Destinations without a prompt show no hint; invitations get an envelope, the others an eye.
  const promptKey = signInPromptKey(destination);
  return (
    <>
      <div className="flex items-center justify-between">
        <Logo label={t("app.name")} sizes="132px" className="h-auto w-33" />
        <LanguageButton />
      </div>
      {promptKey && (
        <p className="flex items-center gap-2 text-ds-sm text-ds-muted">
          <Icon name={isInvitation(destination) ? "mail" : "eye"} size="sm" />
          {t(promptKey)}
        </p>
      )}
    </>
  );
}
