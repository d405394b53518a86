/*
 * Renders the heading block of a landing section. It receives translation keys instead of finished
 * texts and resolves them itself, so a caller that passes translated text would have it looked up
 * as a key.
 */
import { useTranslation } from "@/i18n/useTranslation";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { Icon, type IconName } from "@/ui/icons/Icon";

interface LandingSectionHeadingProps {
  /**
   * Set on the `h2`, so that a section can name itself with `aria-labelledby`.
   */
  id: string;
  eyebrow?: string;
  title: string;
  description?: string;
  /**
   * Drawn inside the eyebrow, so it has no effect without one.
   */
  icon?: IconName;
  /** `split`: the description is next to the title on wide screens. */
  layout?: "split";
}

export function LandingSectionHeading({
  id,
  eyebrow,
  title,
  description,
  icon,
  layout,
}: LandingSectionHeadingProps) {
  const { t } = useTranslation();
  return (
    <header
      className={joinClasses(
        "landing-section-heading",
        layout && `landing-section-heading--${layout}`,
      )}
      data-reveal=""
    >
      {eyebrow && (
        <p className="landing-eyebrow">
          {icon && <Icon name={icon} size="sm" />}
          {t(eyebrow)}
        </p>
      )}
      <h2 id={id}>{t(title)}</h2>
      {description && <p className="landing-section-description">{t(description)}</p>}
    </header>
  );
}
