import { useEffect, useEffectEvent } from "react";
import { ensureMe } from "@/account/currentUser";
import { useUserChannel } from "@/account/useMe";
import { paths } from "@/catalog/paths";
import { isText } from "@/core/checks";
import { isolateText } from "@/core/format";
import { fieldsOf } from "@/core/reading";
import { sessionToken } from "@/core/session/sessionToken";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppLocation } from "@/navigation/router";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { announceMatchFound, type MatchFound, onMatchFound } from "@/social/party/matchFound";
import type { PartyInboxInvite } from "@/social/party/party";
import { readParty } from "@/social/party/party";
import { partyApi } from "@/social/party/partyApi";
import { partyInbox } from "@/social/party/partyInbox";
import { useToast } from "@/ui/toasts/useToast";
import { isImmersivePath } from "../navigation/tabs";

const POLL_MS = 30_000;
/** Long enough to finish a move at the other table. */
const CALL_MS = 20_000;

/**
 * The invitations and matches that the player knows about. Outside the component, which remounts
 * whenever the connection returns.
 */
const announced = new Set<string>();

/**
 * Takes members to their party's match from any screen, and shows invitations. During matches it
 * also announces messages from friends, because there is no badge.
 */
export function PartyFollower() {
  const { t } = useTranslation();
  const { pathname } = useAppLocation();
  const navigate = useAppNavigate();
  const pushToast = useToast();
  const here = useEffectEvent(() => pathname);

  const announceInvites = useEffectEvent((invites: readonly PartyInboxInvite[]) => {
    for (const { partyId, expiresAt, invitedBy } of invites) {
      const invitation = `${partyId} ${expiresAt}`;
      const atOwnTable = isOwnTable(pathname);
      // Not shown during matches against people, but afterwards.
      const isBusy = isImmersivePath(pathname) && !atOwnTable;
      if (isBusy || announced.has(invitation)) continue;
      announced.add(invitation);
      if (hasParty(pathname)) continue;
      pushToast({
        icon: "mailPlus",
        titleKey: "party.title",
        message: t("party.inbox.from", { name: isolateText(invitedBy.name) }),
        tone: "special",
        ...(atOwnTable && {
          duration: CALL_MS,
          action: { labelKey: "party.follow.see", onPress: () => navigate(paths.party) },
        }),
      });
    }
  });

  /** Without `found`, the match may have started while the connection was down. */
  const follow = useEffectEvent(async (found: MatchFound | null) => {
    const atOwnTable = isOwnTable(pathname);
    const isBusy = isImmersivePath(pathname) && !pathname.startsWith("/watch/") && !atOwnTable;
    if (isBusy || hasParty(pathname) || (!found && !atOwnTable)) return;
    const owner = sessionToken.get();
    const [{ me }, { ok, data }] = await Promise.all([ensureMe(), partyApi.mine()]);
    const party = ok ? readParty(data) : null;
    const isStill = owner === sessionToken.get() && here() === pathname;
    const { matchId = null, gameId = null, participants = [] } = party ?? {};
    if (!isStill || !me || !participants.includes(me.publicId)) return;
    if (!matchId || !gameId || announced.has(matchId)) return;
    if (found && found.matchId !== matchId) return;
    announced.add(matchId);
    const go = () => navigate(paths.game.resume(gameId));
    if (!atOwnTable) return go();
    pushToast({
      icon: "party",
      titleKey: "party.title",
      messageKey: "party.follow.begun",
      tone: "special",
      duration: CALL_MS,
      action: { labelKey: "party.follow.go", onPress: go },
    });
  });

  const announceMessage = useEffectEvent((news: unknown) => {
    const { name } = fieldsOf(fieldsOf(news).user);
    if (!isText(name) || !isImmersivePath(pathname)) return;
    const message = t("party.follow.message", { name: isolateText(name) });
    pushToast({ icon: "mail", message, tone: "special" });
  });

  // biome-ignore lint/correctness/useExhaustiveDependencies: after leaving a table, shows invitations that arrived during the match.
  useEffect(() => announceInvites(partyInbox.get()), [pathname]);

  useEffect(() => {
    const stops = [
      partyInbox.subscribe(announceInvites),
      onMatchFound((found) => void follow(found)),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  }, []);

  // Invitations are loaded with the other badges.
  useUserChannel(
    true,
    (channel) =>
      channel
        .listen(".match.found", announceMatchFound)
        .listen(".chat.direct.unread", (news) => announceMessage(news)),
    () => void follow(null),
    POLL_MS,
  );

  return null;
}

/** Games on this device can be resumed later, but the player is asked before leaving one. */
function isOwnTable(pathname: string): boolean {
  return /^\/g\/[^/]+\/(bot|local|solo)(\/|$)/.test(pathname);
}

/** The party's own screen handles this itself. */
function hasParty(pathname: string): boolean {
  return pathname === paths.party || pathname.startsWith(`${paths.party}/`);
}
