import { isolateText } from "@/core/format";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { metresAhead } from "@/season/rival";
import type { AscentEntry } from "@/season/seasonRecords";
import { Avatar } from "@/ui/avatars/Avatar";

interface ClimberLineProps {
  entry: AscentEntry;
  /** How far this player is still ahead; absent for one who was passed. */
  aheadCm?: number;
}

/** A player who was passed on the mountain, or the next one ahead. */
export function ClimberLine({ entry: { player }, aheadCm }: ClimberLineProps) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  const name = isolateText(player.name);
  return (
    <>
      <Avatar
        url={player.avatarUrl}
        avatar={player.avatar}
        appearance={player.appearance}
        className="size-6"
      />
      <span>
        {aheadCm === undefined
          ? t("damavand.receipt.overtook", { name })
          : t("damavand.receipt.next", { name, n: format(metresAhead(aheadCm)) })}
      </span>
    </>
  );
}
