/*
 * Builds the drawer's title from an illustration, a heading and an optional second line that names
 * the alliance or tells guests their status.
 */
import { useTranslation } from "@/i18n/useTranslation";
import { Icon } from "@/ui/icons/Icon";
import { Illustration } from "@/ui/surfaces/Illustration";

interface ChatDrawerTitleProps {
  /** Guests can only read. */
  guest?: boolean;
  /** Set while the alliance's room is shown. */
  allianceName?: string;
}

export function ChatDrawerTitle({ guest = false, allianceName }: ChatDrawerTitleProps) {
  const { t } = useTranslation();
  const picture = allianceName ? "alliance" : "chat";
  // Guest decides the heading and the small icon, but allianceName wins for the text beside it.
  // The bdi element keeps a name in another script from reordering its surroundings.
  return (
    <span className="flex items-center gap-2">
      <Illustration name={picture} icon={picture} size="badge" />
      <span className="grid min-w-0">
        <span className="truncate">{t(guest ? "chat.title" : "chat.drawer.title")}</span>
        {(allianceName || guest) && (
          <span className="flex items-center gap-1 font-normal text-ds-muted text-ds-xs">
            <Icon name={guest ? "eye" : "lock"} size="sm" />
            <bdi className="truncate">{allianceName ?? t("chat.preview.status")}</bdi>
          </span>
        )}
      </span>
    </span>
  );
}
