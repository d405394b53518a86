import "./season.css";
import { DAMAVAND_BOARD, paths } from "@/catalog/paths";
import type { PlayerStanding, SeasonHonor } from "@/domain/standing";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { CampBadge } from "@/ui/ladder/CampBadge";
import { HonorBadge } from "@/ui/ladder/HonorBadge";
import { SeasonAscentCard } from "@/ui/ladder/SeasonAscentCard";
import { Collapsible } from "@/ui/navigation/Collapsible";
import { Illustration } from "@/ui/surfaces/Illustration";
import { seasonName } from "./seasonName";

/** If there are more honours than this, they are collapsed. */
const FEW_HONORS = 2;

interface ProfileSeasonProps {
  standing: PlayerStanding;
  /** True on the player's own profile. */
  own: boolean;
}

/** A player's climb in this season, and the results of earlier seasons. */
export function ProfileSeason({ standing, own }: ProfileSeasonProps) {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  const { ascent, honors = [] } = standing;
  if (!ascent && honors.length === 0) return null;
  const title = t("damavand.honorsTitle");
  return (
    <div className="flex flex-col gap-ds-row">
      {ascent && (
        <SeasonAscentCard
          ascent={ascent}
          own={own}
          onOpen={() => navigate(paths.leaderboards(DAMAVAND_BOARD))}
        />
      )}
      {honors.length > FEW_HONORS && (
        <Collapsible title={title} icon={<Illustration name="honors" icon="medal" size="badge" />}>
          <Honors honors={honors} />
        </Collapsible>
      )}
      {honors.length > 0 && honors.length <= FEW_HONORS && (
        <>
          <h2 className="font-extrabold text-ds-sm">{title}</h2>
          <Honors honors={honors} />
        </>
      )}
    </div>
  );
}

function Honors({ honors }: { honors: readonly SeasonHonor[] }) {
  const { language } = useTranslation();
  return (
    <ul className="season-honors" data-testid="season-honors">
      {honors.map(({ season, honor, camp, summit }) => (
        <li key={season.key}>
          <span>{seasonName(season, language)}</span>
          {honor ? (
            <HonorBadge honor={honor} size="sm" />
          ) : (
            <CampBadge camp={camp} summit={summit} size="sm" />
          )}
        </li>
      ))}
    </ul>
  );
}
