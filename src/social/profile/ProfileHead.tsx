/*
 * Shows a player's portrait and facts together with what the viewer may do: guests can sign in,
 * other players get friend, message, invite, watch and report actions, and the player's own
 * profile gets none. The relationship status decides between these, and it comes from
 * useRelationship, which starts from the loaded profile and also carries out the friend actions.
 * The report dialog can be opened from the menu here or by the parent through `reporting`.
 */
import { useState } from "react";
import { paths } from "@/catalog/paths";
import { useSessionToken } from "@/core/session/useSession";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { useSignInRedirect } from "@/navigation/useSignInRedirect";
import { PresenceLine } from "@/ui/avatars/PlayerRow";
import { Button } from "@/ui/buttons/Button";
import { ProfileHero } from "@/ui/hud/ProfileHero";
import { Icon } from "@/ui/icons/Icon";
import { ActionRow } from "@/ui/navigation/ActionRow";
import { useToast } from "@/ui/toasts/useToast";
import { FriendActions } from "../friends/FriendActions";
import type { FriendAction } from "../friends/friends";
import { friendToast } from "../friends/friendToast";
import { useRelationship } from "../friends/useRelationship";
import { InviteToPlay } from "../invite/InviteToPlay";
import { LateReportDialog } from "../reports/LateReportDialog";
import { reportApi } from "../reports/reports";
import { useWatchTable } from "../watching/useWatchTable";
import { useWatchableMatches } from "../watching/watchable";
import { ProfileFacts } from "./ProfileFacts";
import type { PlayerProfile } from "./playerProfile";

/**
 * PlayerProfileCard extends these props and passes them on, so a new one reaches the card's
 * callers as well.
 */
export interface ProfileHeadProps {
  profile: PlayerProfile;
  /** Short version for the sheet during a match. */
  compact?: boolean;
  /** The match in which the two players met; included in reports. */
  matchId?: string;
  /** Opens the report dialog immediately. */
  reporting?: boolean;
  /**
   * Called on closing only while `reporting` is set. The parent must then clear `reporting`, or
   * the dialog stays open.
   */
  onReportClosed?: () => void;
}

/** Portrait, name and actions of a player. */
export function ProfileHead({
  profile,
  compact = false,
  matchId,
  reporting = false,
  onReportClosed,
}: ProfileHeadProps) {
  const { t } = useTranslation();
  const pushToast = useToast();
  const { publicId, name } = profile;
  const isGuest = useSessionToken() === null;
  const relationship = useRelationship(publicId, profile.friendship);
  // An unknown relationship is treated as "none", so the actions for a stranger appear.
  const status = relationship.status ?? "none";
  const isOwn = status === "self";
  const [reportOpen, setReportOpen] = useState(false);
  // Also decides whether the menu has the report entry. Since it follows the current status,
  // blocking the player takes the entry away and closes an open dialog.
  const reportable = !isGuest && !isOwn && status !== "blocked";

  async function act(action: FriendAction): Promise<void> {
    const errorKey = await relationship.act(action);
    // An undefined result shows no message; any other value goes to friendToast, which picks the
    // text for this action.
    if (errorKey !== undefined) pushToast(friendToast(action, errorKey));
  }

  // If the parent asks for a report that isn't possible, a line explains why: either it's the
  // player's own profile or the player is blocked. Guests get neither this line nor the dialog,
  // just the sign-in button.
  return (
    <>
      <ProfileHero
        player={profile}
        level={profile.standing?.level}
        compact={compact}
        presence={!isGuest && !isOwn && <PresenceLine card={profile} />}
        bio={!compact && profile.bio}
        facts={
          !compact && (
            <ProfileFacts
              province={profile.province}
              favoriteGame={profile.favoriteGame}
              memberSince={profile.memberSince}
            />
          )
        }
        actions={
          isGuest ? (
            <SignInToFriend publicId={publicId} />
          ) : (
            !isOwn && (
              <div className="flex flex-col gap-2">
                <FriendActions
                  status={status}
                  name={name}
                  busy={relationship.busy}
                  onAct={(action) => void act(action)}
                  actions={status === "friends" && <MessageButton publicId={publicId} />}
                  menu={
                    reportable
                      ? (close) => (
                          <ActionRow
                            icon={<Icon name="flag" />}
                            label={t("report.reportPlayer")}
                            onClick={() => {
                              // Closes the menu before the dialog opens, so the two aren't shown
                              // on top of each other.
                              close();
                              setReportOpen(true);
                            }}
                          />
                        )
                      : undefined
                  }
                />
                {!compact && status === "friends" && (
                  <InviteToPlay block publicId={publicId} name={name} />
                )}
                {!compact && <WatchButton publicId={publicId} />}
              </div>
            )
          )
        }
      />
      {reporting && !isGuest && !reportable && (
        <p role="status" className="text-center text-ds-muted text-ds-sm">
          {t(isOwn ? "reports.errors.self" : "reports.errors.blocked")}
        </p>
      )}
      <LateReportDialog
        open={reportable && (reportOpen || reporting)}
        title={name}
        onSubmit={(reason) => reportApi.player(publicId, reason, matchId)}
        onClose={() => {
          // Clears only the local request from the menu. `reporting` belongs to the parent, which
          // has to be told separately.
          setReportOpen(false);
          if (reporting) onReportClosed?.();
        }}
      />
    </>
  );
}

function SignInToFriend({ publicId }: { publicId: string }) {
  const { t } = useTranslation();
  // The profile's path is handed to the sign-in, so the player can come back here and send the
  // request.
  const signIn = useSignInRedirect();
  return (
    <Button
      block
      icon={<Icon name="signIn" size="sm" />}
      onClick={() => signIn(paths.playerProfile(publicId), { reason: "social" })}
    >
      {t("profile.signInToFriend")}
    </Button>
  );
}

/**
 * Offered to friends only, and in the compact version too, unlike the invitation and the watch
 * button.
 */
function MessageButton({ publicId }: { publicId: string }) {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  return (
    <Button
      variant="neutral"
      className="flex-1"
      icon={<Icon name="mail" size="sm" />}
      onClick={() => navigate(paths.directMessages(publicId))}
    >
      {t("chat.dm.message")}
    </Button>
  );
}

/** Shown while the player is in a match that friends can watch. */
function WatchButton({ publicId }: { publicId: string }) {
  const { t } = useTranslation();
  const watch = useWatchTable();
  const { matches } = useWatchableMatches();
  // Takes the first watchable match that lists this player among its friendIds. Without one the
  // button disappears, so it comes and goes with the list of matches.
  const match = matches.find(({ friendIds }) => friendIds.includes(publicId));
  if (!match) return null;
  return (
    <Button
      variant="special"
      block
      icon={<Icon name="eye" size="sm" />}
      onClick={() => watch(match, "profile")}
    >
      {t("watch.action")}
    </Button>
  );
}
