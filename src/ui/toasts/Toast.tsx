/*
 * Renders one message box, either within a screen or at the top of the window. It has no state or
 * timer: closing, retrying and acting are left to the callbacks in its props. `Toast` builds the
 * box once, with `Emblem` adding the picture or icon, and then either returns it in place or puts
 * it into the body through a portal.
 */
import type { ReactNode } from "react";
import { createPortal } from "react-dom";
import { useTranslation } from "@/i18n/useTranslation";
import type { ArtworkKey } from "@/ui/artwork/artworkTable";
import { toastArtworkForIcon } from "@/ui/artwork/iconArtwork";
import { Button } from "@/ui/buttons/Button";
import { IconButton } from "@/ui/buttons/IconButton";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { type Tone, toneClasses } from "@/ui/foundations/tones";
import { Icon } from "@/ui/icons/Icon";
import type { IconName } from "@/ui/icons/iconRegistry";
import { useLanguageAttributes } from "@/ui/overlays/useLanguageAttributes";
import { Illustration } from "@/ui/surfaces/Illustration";
import { RetryButton } from "@/ui/surfaces/RetryButton";
import type { ToastAction } from "./toastQueue";

export interface ToastProps {
  /** Translation key of the message. Without it, the children are the message. */
  messageKey?: string;
  children?: ReactNode;
  /**
   * Only a floating toast has a title. Without this key, it is `feedback.` and the tone, for
   * example `feedback.danger`.
   */
  titleKey?: string;
  artwork?: ArtworkKey;
  icon?: IconName;
  /**
   * The default here is `danger`, which is announced as an alert. The other tones get the role
   * `status`.
   */
  tone?: Tone;
  /** `inline`: part of a screen. `floating`: at the top of the window. */
  placement?: "inline" | "floating";
  /** Whether a floating toast is rendered into the body; default true. */
  portal?: boolean;
  action?: ToastAction;
  /**
   * This or `action` also sets an empty `data-retry` attribute on the box; `onDismiss` alone
   * doesn't.
   */
  onRetry?: () => unknown;
  onDismiss?: () => void;
  className?: string;
}

export function Toast({
  messageKey,
  children,
  titleKey,
  artwork,
  icon,
  tone = "danger",
  placement = "inline",
  portal = true,
  action,
  onRetry,
  onDismiss,
  className,
}: ToastProps) {
  const { t } = useTranslation();
  const language = useLanguageAttributes();
  const floating = placement === "floating";

  const view = (
    <div
      role={tone === "danger" ? "alert" : "status"}
      className={joinClasses("ds-toast", toneClasses[tone], `ds-toast--${placement}`, className)}
      data-retry={(onRetry || action) && ""}
      data-motion=""
      {...language}
    >
      <Emblem artwork={artwork} icon={icon} tone={tone} floating={floating} />
      <div className="ds-toast__copy">
        {floating && <span className="ds-toast__title">{t(titleKey ?? `feedback.${tone}`)}</span>}
        <span className="ds-toast__message">{messageKey ? t(messageKey) : children}</span>
      </div>
      {(action || onRetry || onDismiss) && (
        <div className="ds-toast__actions">
          {action && (
            <Button variant="ghost" size="sm" onClick={action.onPress}>
              {t(action.labelKey)}
            </Button>
          )}
          {onRetry && (
            <RetryButton variant="ghost" size="sm" onRetry={onRetry}>
              {t("common.retry")}
            </RetryButton>
          )}
          {onDismiss && (
            <IconButton icon="close" size="sm" label={t("common.dismiss")} onClick={onDismiss} />
          )}
        </div>
      )}
    </div>
  );
  // An inline toast ignores `portal`. `ToastProvider` passes false because it has its own viewport
  // in the body, and a second portal would move the toast out of that live region.
  if (!floating || !portal) return view;
  return createPortal(<div className="ds-toast-viewport">{view}</div>, document.body);
}

interface EmblemProps {
  artwork?: ArtworkKey;
  icon?: IconName;
  tone: Tone;
  floating: boolean;
}

function Emblem({ artwork, icon, tone, floating }: EmblemProps) {
  // An explicit artwork wins over the one that belongs to the icon. If the icon has none either,
  // the plain icon is drawn.
  const picture = artwork ?? (icon && toastArtworkForIcon[icon]);
  // An artwork without an icon is still shown, with `info` as the icon to fall back on.
  if (!picture && !icon) return null;
  return (
    <span
      className={joinClasses("ds-toast__emblem", picture && "ds-toast__emblem--illustrated")}
      data-icon={icon}
      aria-hidden="true"
    >
      {picture ? (
        <Illustration
          name={picture}
          tone={tone}
          size="fill"
          icon={icon ?? "info"}
          fallback={<Icon name={icon ?? "info"} size="xl" />}
        />
      ) : (
        icon && <Icon name={icon} size={floating ? "xl" : "md"} />
      )}
    </span>
  );
}
