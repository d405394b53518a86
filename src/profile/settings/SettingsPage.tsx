/*
 * Builds the settings start page: account card, quick settings, links to the sections and, for
 * members, the sign-out button. `QuickSettings` and `Sections` both read the schema through
 * `useSettingsSchema` and use the default schema until the server's has arrived, so the page is
 * complete on its first render. Each group is split in two: the `home` part is edited here, and
 * the rest is reached through the links.
 */
import { useState } from "react";
import { SessionStorageNotice } from "@/account/sessions/SessionStorageNotice";
import { SignOutQuestion } from "@/account/sessions/SignOutQuestion";
import { defaultSettingsSchema, splitQuickSettings } from "@/account/settings/settingsSchema";
import { paths } from "@/catalog/paths";
import { useSessionToken } from "@/core/session/useSession";
import { hasText } from "@/i18n/translation";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { useGoBack } from "@/navigation/useGoBack";
import { Button } from "@/ui/buttons/Button";
import { IconButton } from "@/ui/buttons/IconButton";
import { Icon } from "@/ui/icons/Icon";
import { NavRow } from "@/ui/navigation/NavRow";
import { Card } from "@/ui/surfaces/Card";
import { CardList } from "@/ui/surfaces/CardList";
import { Illustration } from "@/ui/surfaces/Illustration";
import { PageHeading } from "@/ui/surfaces/PageHeading";
import { PlayerPage } from "@/ui/surfaces/PlayerPage";
import { AccountCard } from "./AccountCard";
import { SettingsFailure } from "./SettingsFailure";
import { SettingsGroupBlock } from "./SettingsGroupBlock";
import { groupLook, groupName, settingsSections } from "./settingsSections";
import { useSettingsSchema } from "./useSettingsSchema";

/** `/settings`: the most used settings, and links to all sections. */
export default function SettingsPage() {
  // Whether the player is a member decides three things below: account card or a note that
  // settings are local, which sections are linked, and whether there is a sign-out button.
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  // Home is the page given to `useGoBack` as its target.
  const goBack = useGoBack(paths.home);
  // The session's token exists offline too, unlike the account's data.
  const isMember = useSessionToken() !== null;
  // Opens the sign-out question. The button only asks; the page is left in `onSignedOut`, and by
  // replacing the history entry, so that going back doesn't lead to the settings of a session that
  // has ended.
  const [leaving, setLeaving] = useState(false);

  return (
    <PlayerPage pattern="profile">
      <PageHeading
        title={t("settings.title")}
        emblem={<Illustration name="settings" icon="settings" size="sm" />}
        actions={<IconButton icon="arrowPrev" label={t("common.back")} onClick={goBack} />}
      />
      <SettingsFailure />
      <SessionStorageNotice />
      {isMember ? (
        <AccountCard />
      ) : (
        <Card className="text-center text-ds-muted text-ds-sm">{t("settings.localOnly")}</Card>
      )}
      <QuickSettings />
      <Sections isMember={isMember} />
      {isMember && (
        <Button
          block
          variant="danger"
          icon={<Icon name="signOut" size="sm" />}
          onClick={() => setLeaving(true)}
        >
          {t("profile.logout")}
        </Button>
      )}
      <SignOutQuestion
        open={leaving}
        onClose={() => setLeaving(false)}
        onSignedOut={() => navigate(paths.home, { replace: true })}
      />
    </PlayerPage>
  );
}

/**
 * Passes each group's `home` part to a titled block. Groups that have no rows there render
 * nothing, so they need no filter here. A group with a single quick setting shows its emblem on
 * that row instead of a heading.
 */
function QuickSettings() {
  const schema = useSettingsSchema();
  return (
    <>
      {(schema ?? defaultSettingsSchema()).map((group) => (
        <SettingsGroupBlock
          key={group.group}
          titled
          group={group}
          list={splitQuickSettings(group).home}
        />
      ))}
    </>
  );
}

/**
 * The support link comes first and is fixed; the other rows follow the order of
 * `settingsSections`. The section page calls the same function to decide whether an id is valid,
 * so a link made here opens a section that page knows, given the same schema and membership.
 */
function Sections({ isMember }: { isMember: boolean }) {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  const schema = useSettingsSchema();
  return (
    <CardList>
      <NavRow
        icon={<Illustration name="supportDesk" icon="mailQuestion" size="fill" />}
        label={t("support.title")}
        onClick={() => navigate(paths.supportCenter)}
      />
      {settingsSections(schema ?? defaultSettingsSchema(), isMember).map(({ id }) => {
        // Groups without a look of their own have no artwork, so the plain icon is used for them.
        const { icon, artwork } = groupLook(id);
        // Built from the group's id, which can come from the server. Without the `hasText` check,
        // a group that has no description text would have nothing proper to show; with it, the row
        // simply gets no description.
        const about = `settings.sections.${id}`;
        return (
          <NavRow
            key={id}
            icon={
              artwork ? (
                <Illustration name={artwork} icon={icon} size="fill" />
              ) : (
                <Icon name={icon} />
              )
            }
            label={groupName(id, t)}
            description={hasText(about) && t(about)}
            onClick={() => navigate(paths.settingsSection(id))}
          />
        );
      })}
    </CardList>
  );
}
