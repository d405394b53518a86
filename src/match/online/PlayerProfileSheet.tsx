import { useTranslation } from "@/i18n/useTranslation";
import { PlayerProfileCard } from "@/social/profile/PlayerProfileCard";
import { Sheet } from "@/ui/overlays/Sheet";

interface PlayerProfileSheetProps {
  open: boolean;
  publicId: string;
  /** The match that both have to do with. */
  matchId?: string;
  onClose: () => void;
}

/** Who somebody at the table is. The match goes on behind it. */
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
