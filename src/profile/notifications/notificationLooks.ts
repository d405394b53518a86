/*
 * Maps a notification to the path it opens and to the picture it shows when no person is attached.
 * Both depend on the type first and on the payload second, with a fallback where a payload field
 * may be missing.
 */
import type { Notification } from "@/account/inbox/notification";
import { paths } from "@/catalog/paths";
import type { NotificationKind } from "@/domain/vocabulary";
import type { ArtworkKey } from "@/ui/artwork/artworkTable";
import { campArtwork, honorArtwork } from "@/ui/artwork/rankArtwork";

type Payload = Notification["payload"];

/**
 * The Record type makes a new kind fail to compile until it has a path here. `pathOf` calls the
 * entry without a check, so the type of a notification must be one of these keys.
 */
const PATHS: Readonly<Record<NotificationKind, (payload: Payload) => string>> = {
  "chat.direct.unread": ({ user }) =>
    user?.publicId ? paths.directMessages(user.publicId) : paths.notifications,
  "account.credential.added": () => paths.settingsSection("account"),
  "friend.request": () => `${paths.friends}?tab=requests`,
  "friend.accepted": () => paths.friends,
  "party.invite": () => `${paths.party}?invited`,
  "alliance.invite": () => paths.alliance,
  "alliance.application": () => paths.allianceDetails,
  "season.recognized": ({ seasonKey }) => paths.hallOfHonors(seasonKey),
  "ascent.summit": () => paths.leaderboards("damavand"),
  "ascent.passed": () => paths.leaderboards("damavand"),
  "platform.broadcast": () => paths.activity,
  "game.reminder": ({ gameId }) => (gameId ? paths.game.hub(gameId) : paths.games),
};

/** Returns the path that a notification opens. */
export const pathOf = ({ type, payload }: Notification) => PATHS[type](payload);

/** The picture for notifications that aren't about a person. */
export function artworkOf({ type, payload: { honor, camp } }: Notification): ArtworkKey {
  if (type === "ascent.summit") return "summit";
  if (type === "platform.broadcast") return "news";
  if (type !== "season.recognized") return "notifications";
  // An honor wins over a camp: "archer" with camp 5 gives the archer's picture. Camp 3 alone gives
  // its own, and a camp without a picture, or none, gives "homeDamavand".
  if (honor) return honorArtwork[honor];
  return campArtwork[camp as keyof typeof campArtwork] ?? "homeDamavand";
}
