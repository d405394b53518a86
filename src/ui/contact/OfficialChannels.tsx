/*
 * Lists the product's accounts on other sites as links, either as rows with the account name or,
 * if compact, as small buttons side by side. Both layouts build their links with `linkTo`, so they
 * behave alike. Without a connection the links stay visible but can't be opened, and a note below
 * explains why.
 */
import { type ReactNode, useId } from "react";
import { useOffline } from "@/core/connection/connectivityContext";
import { isNativePlatform } from "@/core/native/nativeShell";
import { useTranslation } from "@/i18n/useTranslation";
import { buttonClasses } from "../buttons/Button";
import type { IconName } from "../icons/Icon";
import { Icon } from "../icons/Icon";
import { GroupHeading } from "../navigation/GroupHeading";
import { SettingRow } from "../navigation/SettingRow";
import { CardList } from "../surfaces/CardList";
import { Illustration } from "../surfaces/Illustration";
import { OFFICIAL_CHANNELS, type OfficialChannel } from "./channelAddresses";

interface OfficialChannelsProps {
  /** Small links in one row, for the end of a long page. */
  compact?: boolean;
}

/**
 * `satisfies` makes the compiler demand a picture for each channel name, while the exact names
 * remain known as literals.
 */
const PICTURES = {
  instagram: { name: "shareInstagram", icon: "camera" },
  telegram: { name: "shareTelegram", icon: "send" },
} as const satisfies Record<OfficialChannel["name"], { name: string; icon: IconName }>;

/**
 * Renders nothing if no accounts are configured. Needs the texts of `friends`; with `compact`, also
 * those of the first screen.
 */
export function OfficialChannels({ compact = false }: OfficialChannelsProps) {
  const { t } = useTranslation();
  const offline = useOffline();
  // Identifies the heading that names the section and, with a suffix, the offline note.
  const id = useId();
  // This return comes after the hooks, because React needs them in the same order at each render.
  if (OFFICIAL_CHANNELS.length === 0) return null;

  // Offline, the address is removed, so the browser has nothing to open. An anchor without `href`
  // is no longer a link to screen readers, so the role restores that, `aria-disabled` marks it as
  // unavailable, and the description points to the note. In the compact form the visible text
  // comes from another translation, and the label replaces it for screen readers. In the native
  // application the link opens in place, elsewhere in a new tab.
  const linkTo = ({ name, href }: OfficialChannel, className: string, content: ReactNode) => (
    <a
      key={name}
      className={className}
      aria-label={compact ? t(`officialChannels.${name}`) : undefined}
      href={offline ? undefined : href}
      role={offline ? "link" : undefined}
      aria-disabled={offline || undefined}
      aria-describedby={offline ? `${id}-offline` : undefined}
      target={isNativePlatform() ? "_self" : "_blank"}
      rel="noopener noreferrer"
    >
      {content}
    </a>
  );

  // The note is rendered under the same condition that makes the links refer to its id, so the
  // reference has a target whenever it is set. The account name is isolated and set from left to
  // right, which keeps the @ in front of it in a right-to-left language too.
  return (
    <section aria-labelledby={id} className="flex flex-col gap-ds-row">
      <GroupHeading id={id}>{t("officialChannels.title")}</GroupHeading>
      {compact ? (
        <div className="flex flex-wrap gap-2">
          {OFFICIAL_CHANNELS.map((channel) =>
            linkTo(
              channel,
              buttonClasses({ variant: "ghost", size: "sm" }),
              <>
                <Illustration {...PICTURES[channel.name]} size="badge" />
                {t(`landing.launchInvite.channels.${channel.name}`)}
              </>,
            ),
          )}
        </div>
      ) : (
        <CardList>
          {OFFICIAL_CHANNELS.map((channel) =>
            linkTo(
              channel,
              "block",
              <SettingRow
                icon={<Illustration {...PICTURES[channel.name]} size="fill" />}
                iconSurface="none"
                label={t(`officialChannels.${channel.name}`)}
                description={
                  <bdi dir="ltr" translate="no">
                    @{channel.handle}
                  </bdi>
                }
                control={<Icon name="next" size="sm" />}
                disabled={offline}
              />,
            ),
          )}
        </CardList>
      )}
      {offline && (
        <p id={`${id}-offline`} className="text-ds-muted text-ds-sm">
          {t("officialChannels.offline")}
        </p>
      )}
    </section>
  );
}
