/*
 * Shows a player's profile card in a sheet whose dismiss label leads back to the match. The parent
 * owns the open state and closes the sheet through `onClose`; `matchId` is only handed on to the
 * card.
 */
import { useTranslation } from "@/i18n/useTranslation";
import { PlayerProfileCard } from "@/social/profile/PlayerProfileCard";
import { Sheet } from "@/ui/overlays/Sheet";

interface PlayerProfileSheetProps {
  open: boolean;
  publicId: string;
  /** The match in which the two players met. */
  matchId?: string;
  onClose: () => void;
}

export function PlayerProfileSheet({ open, publicId, matchId, onClose }: PlayerProfileSheetProps) {
  const { t } = useTranslation();
  return (
    <Sheet
      open={open}
      title={t("nav.profile")}
      dismissLabel={t("match.backToMatch")}
      onClose={onClose}
    >
      <PlayerProfileCard compact publicId={publicId} matchId={matchId} />
    </Sheet>
  );
}
