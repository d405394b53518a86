/*
 * Shows the profile page for the player in the route. The address and the navigation state choose
 * the variant: the query can ask for the report dialog, and the state can reduce the player's own
 * page to the game records. Loading and all further decisions are left to the card.
 */
import { useEffect } from "react";
import { dropInviterCodeIf } from "@/account/acquisition/inviterCode";
import { useMe } from "@/account/useMe";
import { paths } from "@/catalog/paths";
import { useSessionToken } from "@/core/session/useSession";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppLocation } from "@/navigation/router";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { useGoBack } from "@/navigation/useGoBack";
import { IconButton } from "@/ui/buttons/IconButton";
import { PageHeading } from "@/ui/surfaces/PageHeading";
import { PlayerPage } from "@/ui/surfaces/PlayerPage";
import { useRoutePlayer } from "../friends/useRoutePlayer";
import { PlayerProfileCard } from "./PlayerProfileCard";
import { RECORD_ONLY } from "./playerProfile";

/** `/players/<code>` */
export default function PublicProfilePage() {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  const publicId = useRoutePlayer();
  const { search, state } = useAppLocation();
  const token = useSessionToken();
  // Guests have no profile of their own, so their target is the home screen.
  const goBack = useGoBack(token === null ? paths.home : paths.profile);
  // Affects the title alone; the card finds out from the loaded profile whether it's the player's
  // own.
  const isOwn = useMe().me?.publicId === publicId;
  // True for `?action=report`. It also switches recordOnly off below, because the dialog and its
  // explanations are part of the head, which recordOnly can hide.
  const reporting = new URLSearchParams(search).get("action") === "report";

  // The player has found their inviter, so the suggestion on the home screen isn't needed any more.
  useEffect(() => dropInviterCodeIf(token, publicId), [token, publicId]);

  return (
    <PlayerPage pattern="profile">
      <PageHeading
        title={t(isOwn ? "profile.recordTitle" : "nav.profile")}
        actions={<IconButton icon="arrowPrev" label={t("local.back")} onClick={goBack} />}
      />
      <PlayerProfileCard
        publicId={publicId}
        recordOnly={state === RECORD_ONLY && !reporting}
        reporting={reporting}
        // Removes the request to report from the history, so that the dialog doesn't open again.
        onReportClosed={() => navigate(paths.playerProfile(publicId), { replace: true })}
      />
    </PlayerPage>
  );
}
