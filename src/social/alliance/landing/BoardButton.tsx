/*
 * Draws a button without props or state of its own that leads to the alliance leaderboard; both
 * views of the landing page use it as the action of their directory section.
 */
import { ALLIANCES_BOARD, paths } from "@/catalog/paths";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { Button } from "@/ui/buttons/Button";
import { Illustration } from "@/ui/surfaces/Illustration";

/** Opens the ranking of alliances. */
export function BoardButton() {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  return (
    <Button
      size="sm"
      variant="neutral"
      icon={<Illustration name="rankingTrophy" icon="trophy" size="badge" />}
      onClick={() => navigate(paths.leaderboards(ALLIANCES_BOARD))}
    >
      {t("alliance.guest.board")}
    </Button>
  );
}
