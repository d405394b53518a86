/*
 * Shows one settings section, chosen by the id in the route. The id is looked up in the list from
 * `settingsSections`; the plain settings come from the schema's group, and `PARTS` adds the panels
 * that a schema can't describe. An unknown id leads back to the settings page, but not before the
 * server's schema has had its chance to name it. While that schema is awaited, skeletons hold the
 * place of the rows.
 */
import type { ReactNode } from "react";
import { defaultSettingsSchema, splitQuickSettings } from "@/account/settings/settingsSchema";
import { useSettings } from "@/account/settings/useSettings";
import { paths } from "@/catalog/paths";
import { useSessionToken } from "@/core/session/useSession";
import { useTranslation } from "@/i18n/useTranslation";
import { Redirect } from "@/navigation/Redirect";
import { useRouteParams } from "@/navigation/router";
import { useGoBack } from "@/navigation/useGoBack";
import { IconButton } from "@/ui/buttons/IconButton";
import { OfficialChannels } from "@/ui/contact/OfficialChannels";
import { Icon } from "@/ui/icons/Icon";
import { Illustration } from "@/ui/surfaces/Illustration";
import { PageHeading } from "@/ui/surfaces/PageHeading";
import { PlayerPage } from "@/ui/surfaces/PlayerPage";
import { SectionSkeleton } from "@/ui/surfaces/SectionSkeleton";
import { BlockedPlayersPanel } from "./BlockedPlayersPanel";
import { CredentialsPanel } from "./CredentialsPanel";
import { DevicePushPanel } from "./DevicePushPanel";
import { HelpPanels } from "./HelpPanels";
import { SessionsPanel } from "./SessionsPanel";
import { SettingsFailure } from "./SettingsFailure";
import { SettingsGroupBlock } from "./SettingsGroupBlock";
import { groupLook, groupName, settingsSections } from "./settingsSections";
import { useSettingsSchema } from "./useSettingsSchema";

/** Content before and after the plain settings of a section. */
interface SectionParts {
  /**
   * A translation key, not the text itself.
   */
  intro?: string;
  lead?: () => ReactNode;
  /**
   * Functions rather than elements, so a panel is created only when its section is rendered, and
   * `tail` can receive the current session's token.
   */
  tail?: (token: string) => ReactNode;
}

/**
 * Keyed by section id. A section without an entry shows only its plain settings.
 */
const PARTS: Readonly<Record<string, SectionParts>> = {
  notifications: { intro: "settings.notifications.note", lead: () => <DevicePushPanel /> },
  privacy: { tail: () => <BlockedPlayersPanel /> },
  account: {
    lead: () => <CredentialsPanel />,
    // The key makes React build a new panel when the token changes, so an open question or error
    // from one session can't carry over to the next.
    tail: (token) => <SessionsPanel key={token} token={token} />,
  },
  help: {
    tail: () => (
      <>
        <HelpPanels />
        <OfficialChannels />
      </>
    ),
  },
};

/** `/settings/<section>` */
export default function SettingsSectionPage() {
  const { t } = useTranslation();
  const goBack = useGoBack(paths.settings);
  // A missing parameter becomes an id that is looked up like any other, so it needs no case of its
  // own.
  const { section: id = "" } = useRouteParams();
  const { status } = useSettings();
  const schema = useSettingsSchema();
  const token = useSessionToken();

  // Uses the default schema until the server's is there, so the sections that members always have
  // are found at once, before any answer.
  const sections = settingsSections(schema ?? defaultSettingsSchema(), token !== null);
  const section = sections.find((known) => known.id === id);
  const back = <IconButton icon="arrowPrev" label={t("common.back")} onClick={goBack} />;
  // Wait for the server's schema, because additional rows would move the others.
  const awaitsSchema = schema === null && status === "loading";
  // The id may belong to a group that only the server knows, so an unknown id proves nothing while
  // loading. Redirecting at once would throw the player out of a valid link opened directly.
  if (!section) {
    if (!awaitsSchema) return <Redirect to={paths.settings} />;
    return (
      <PlayerPage pattern="profile">
        <PageHeading title={t("settings.title")} actions={back} />
        <SectionSkeleton sections={1} rows={3} />
      </PlayerPage>
    );
  }
  const { icon, artwork } = groupLook(id);
  // Sections without an entry get an empty object, so all three parts are undefined and skipped
  // below.
  const { intro, lead, tail } = PARTS[id] ?? {};
  return (
    <PlayerPage pattern="profile">
      <PageHeading
        title={groupName(id, t)}
        emblem={
          artwork ? (
            <Illustration name={artwork} icon={icon} size="sm" />
          ) : (
            <Icon name={icon} size="lg" />
          )
        }
        actions={back}
      />
      <SettingsFailure icon={icon} />
      {intro && <p className="text-ds-muted text-ds-sm">{t(intro)}</p>}
      {lead?.()}
      {section.group &&
        (awaitsSchema ? (
          <SectionSkeleton sections={1} rows={3} />
        ) : (
          <SettingsGroupBlock
            group={section.group}
            list={splitQuickSettings(section.group).section}
          />
        ))}
      {tail?.(token ?? "")}
    </PlayerPage>
  );
}
