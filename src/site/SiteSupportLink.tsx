import { useState } from "react";
import { paths } from "@/catalog/paths";
import { useTranslation } from "@/i18n/useTranslation";
import { buttonClasses } from "@/ui/buttons/Button";
import { useScrolling } from "@/ui/foundations/useScrolling";
import { Illustration } from "@/ui/surfaces/Illustration";

/** Opens the help. Moves away while scrolling, so that it isn't pressed by mistake. */
export function SiteSupportLink() {
  const { t } = useTranslation();
  const [focused, setFocused] = useState(false);
  // Stays in place while it has the keyboard focus.
  const away = useScrolling(!focused);
  const title = t("support.title");
  return (
    <a
      className={buttonClasses({
        variant: "ghost",
        size: "sm",
        className: "ds-home-support ds-home-support--site",
      })}
      href={paths.supportCenter}
      title={title}
      aria-label={title}
      inert={away}
      onFocus={() => setFocused(true)}
      onBlur={() => setFocused(false)}
    >
      <Illustration name="supportDesk" icon="mailQuestion" size="sm" />
      <span className="landing-support-label">{title}</span>
    </a>
  );
}
