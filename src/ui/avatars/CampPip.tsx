/*
 * Draws the small badge that `Avatar` adds to a portrait, with an emblem for the summit or the
 * camp. The emblem has no text of its own, so the translated text is given as a tooltip and to
 * screen readers.
 */
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { campEmblemArtwork } from "../artwork/rankArtwork";
import { Icon } from "../icons/Icon";
import { Illustration } from "../surfaces/Illustration";
import type { MountainMark } from "./mountainMark";

/** Shows on a portrait how far the player has climbed. */
export function CampPip({ mark }: { mark: MountainMark }) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  // The summit takes precedence: `camp` is then ignored for both text and picture.
  const summit = mark.summit === true;
  const camp = mark.camp ?? 0;
  const text = summit ? t("damavand.summit") : t("damavand.camp", { n: format(camp) });
  // The cast doesn't check anything: a camp outside 1 to 5, such as 0, gives undefined, and the
  // plain number is shown instead.
  const picture = summit
    ? "summitEmblem"
    : campEmblemArtwork[camp as keyof typeof campEmblemArtwork];
  const plain = summit ? <Icon name="flag" size="sm" /> : <span>{format(camp)}</span>;
  return (
    <span
      className="ds-avatar-mark__pip"
      data-summit={summit || undefined}
      data-testid="camp-pip"
      title={text}
    >
      {picture ? (
        <Illustration
          name={picture}
          size="fill"
          icon={summit ? "flag" : "mountain"}
          fallback={plain}
        />
      ) : (
        <span aria-hidden="true">{plain}</span>
      )}
      <span className="sr-only">{text}</span>
    </span>
  );
}
