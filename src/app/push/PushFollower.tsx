/*
 * Connects the push client to the router, the session and the settings. Effects tell the client
 * about the player's situation, and tapped notifications come back through `open`. It navigates at
 * once, or at a table stores the tap in `waiting` until the dialog confirms or drops it.
 */
import { useEffect, useEffectEvent, useState } from "react";
import { pushTurnedOff } from "@/account/settings/settingsSync";
import { useSettings } from "@/account/settings/useSettings";
import { isDevicePath } from "@/catalog/accessClass";
import { paths } from "@/catalog/paths";
import { useAppActive } from "@/core/appActivity";
import { isBrowserOffline, useOffline } from "@/core/connection/connectivityContext";
import { latePart } from "@/core/defer/latePart";
import { sessionToken } from "@/core/session/sessionToken";
import { useSessionToken, useTokenRegistered } from "@/core/session/useSession";
import { useStore } from "@/core/useStore";
import { loadTexts, withTexts } from "@/i18n/texts";
import { useAppLocation } from "@/navigation/router";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { push } from "@/push/push";
import type { PushTapTarget } from "@/push/pushTapTarget";
import { useToast } from "@/ui/toasts/useToast";
import { isImmersivePath } from "../navigation/tabs";

const PushOfferDialog = latePart(
  withTexts(() => import("./PushOfferDialog"), "settings"),
  "PushOfferDialog",
);

const LeaveForTapDialog = latePart(
  withTexts(() => import("./LeaveForTapDialog"), "settings"),
  "LeaveForTapDialog",
);

/** A tapped notification that waits until the player confirms leaving their game. */
interface WaitingTap {
  path: string;
  /**
   * Session token at the time of the tap. After a change of session, the question is no longer
   * asked.
   */
  bearer: string | null;
  /** The location where the player was asked. */
  place: object;
}

/** Opens the screens of tapped notifications, and offers to turn on push messages. */
export function PushFollower() {
  const token = useSessionToken();
  const location = useAppLocation();
  const { pathname } = location;
  const navigate = useAppNavigate();
  const pushToast = useToast();
  const { offer, savedGameOffer, status } = useStore(push.state);
  const [waiting, setWaiting] = useState<WaitingTap | null>(null);
  usePushContext(token);

  const isAtTable = isImmersivePath(pathname);
  useEffect(() => push.pauseOffers(isAtTable), [isAtTable]);
  const isOnDevice = isDevicePath(pathname);
  useEffect(() => {
    push.taps.setOnDevicePath(isOnDevice);
    return () => push.taps.setOnDevicePath(false);
  }, [isOnDevice]);

  async function showNotice(key: string): Promise<void> {
    // The notice can appear before either dialog has loaded these texts.
    await loadTexts("settings");
    pushToast({
      icon: "bell",
      messageKey: `settings.devicePush.${key}`,
      tone: "neutral",
      urgent: true,
    });
  }

  // An effect event reads the location and `isAtTable` of the latest render, although the listener
  // is registered only once.
  const open = useEffectEvent((target: PushTapTarget | null) => {
    // Read from the store, because a tap may arrive before a changed token has been rendered.
    const bearer = sessionToken.get();
    if (bearer === null) return;
    if (isBrowserOffline()) return void showNotice("tapOffline");
    // Only adds a notice; the target's screen is still opened below.
    if (target?.available === false) void showNotice("tapUnavailable");
    const path = pathOf(target);
    // A further tap replaces the one that waits.
    if (isAtTable) setWaiting({ path, bearer, place: location });
    else navigate(path);
  });
  useEffect(() => push.taps.listen(open), []);

  // Locations are compared by reference, so a new location object ends the question even if its
  // path is the same.
  const isStillThere = waiting?.bearer === token && waiting?.place === location;
  const asks = waiting !== null && isStillThere;
  return (
    <>
      {waiting && (
        <LeaveForTapDialog
          open={asks}
          onLeave={() => {
            setWaiting(null);
            // The connection may have been lost since the question appeared. `asks` and `waiting`
            // still hold the values of this render, despite the reset above.
            if (!asks || isBrowserOffline()) return push.taps.drop();
            push.taps.confirm();
            navigate(waiting.path);
          }}
          onStay={() => {
            setWaiting(null);
            push.taps.drop();
          }}
        />
      )}
      {offer && token && !isAtTable && !asks && (
        <PushOfferDialog
          key={token}
          bearer={token}
          deviceReady={status === "enabled"}
          savedGame={savedGameOffer}
        />
      )}
    </>
  );
}

/**
 * Tells the push client whether a registered player is active and online, and whether their account
 * wants push messages.
 */
function usePushContext(token: string | null): void {
  const isRegistered = useTokenRegistered(token);
  const isActive = useAppActive();
  const offline = useOffline();
  const wanted = useSettings().serverValues?.notifications?.push;
  // Null means that the account's wish isn't known, for example before the settings have loaded,
  // and differs from a refusal.
  const setting = typeof wanted === "boolean" ? wanted : null;
  const isHere = isRegistered && isActive && !offline;
  useEffect(() => push.setContext(isHere, isHere ? setting : null), [isHere, setting]);
  // Separate from the effect above, so that the context is reset only on unmounting and not
  // between two changes.
  useEffect(() => () => push.setContext(false, null), []);
  useEffect(() => pushTurnedOff.add(() => void push.disable()), []);
}

/**
 * Falls back to the list of notifications for a null target, an unhandled kind or a missing id.
 */
function pathOf(target: PushTapTarget | null): string {
  const { kind, publicId, gameId, announcementId } = target ?? {};
  if (kind === "friends") return `${paths.friends}?tab=requests`;
  if (kind === "party") return `${paths.party}?invited`;
  if (kind === "alliance") return paths.allianceDetails;
  if (kind === "direct" && publicId) return paths.directMessages(publicId);
  // With `gameId` "chess" and `announcementId` 7 this gives the events path for "7"; without an
  // announcement, the hub of "chess".
  if (kind === "game" && gameId) {
    return announcementId ? paths.events(`${announcementId}`) : paths.game.hub(gameId);
  }
  return paths.notifications;
}
