/*
 * Turns a distribution channel into one styled link, or into a status message while there is no
 * connection. The channel picks the address, the label and the tracked event, and together with
 * `compact` it decides the look.
 */
import { trackAcquisitionEvent } from "@/account/acquisition/acquisitionEvent";
import { useOffline } from "@/core/connection/connectivityContext";
import { DIRECT_VERSION, STORE_LINKS } from "@/core/native/storeLinks";
import { useTranslation } from "@/i18n/useTranslation";
import { buttonClasses } from "@/ui/buttons/Button";
import { Icon } from "@/ui/icons/Icon";

interface DownloadLinkProps {
  channel: keyof typeof STORE_LINKS;
  /** Shorter, for the top of the page. */
  compact?: boolean;
}

/** Link to the Android package or to its page in a store. */
export function DownloadLink({ channel, compact = false }: DownloadLinkProps) {
  const { t } = useTranslation();
  // This early return comes after both hooks. A hook added below it would be skipped offline and
  // break React's hook order.
  if (useOffline()) return <p role="status">{t("website.downloadOffline")}</p>;

  // `direct` is `lg` when compact, a store `sm`; in full size both are `md`.
  const isDirect = channel === "direct";
  return (
    <a
      className={buttonClasses({
        variant: isDirect ? "reward" : "ghost",
        size: compact && !isDirect ? "sm" : compact ? "lg" : "md",
        className: "landing-download",
      })}
      href={STORE_LINKS[channel]}
      onClick={() => trackAcquisitionEvent(`install_${channel}`)}
    >
      {(isDirect || !compact) && <Icon name={isDirect ? "download" : "phone"} size="sm" />}
      {t(`website.download.${channel}`)}
      {isDirect && !compact && (
        <bdi dir="ltr" className="landing-download-version">
          {DIRECT_VERSION}
        </bdi>
      )}
    </a>
  );
}
