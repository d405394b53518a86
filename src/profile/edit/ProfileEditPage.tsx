/*
 * Loads the player's own profile and lets them edit it. The editor keeps two copies: `profile` is
 * the last known server state, and `form` is what the player is typing; their difference tells
 * whether there are unsaved edits. The form is saved as a whole, while the username and picture
 * panels write separately and merge their results into `profile`. One `busy` value, shared by all
 * of them, lets a single write run at a time.
 */
import "./edit.css";
import { useCallback, useRef, useState } from "react";
import { paths } from "@/catalog/paths";
import { useResource } from "@/core/requests/useResource";
import { readName } from "@/core/safeTexts";
import { useSessionToken } from "@/core/session/useSession";
import { useUpdateHold } from "@/core/update/useUpdate";
import { useTranslation } from "@/i18n/useTranslation";
import { useGoBack } from "@/navigation/useGoBack";
import { Avatar } from "@/ui/avatars/Avatar";
import { Button } from "@/ui/buttons/Button";
import { IconButton } from "@/ui/buttons/IconButton";
import { TextArea } from "@/ui/controls/TextArea";
import { TextField } from "@/ui/controls/TextField";
import { Icon } from "@/ui/icons/Icon";
import type { IconName } from "@/ui/icons/iconRegistry";
import { Collapsible } from "@/ui/navigation/Collapsible";
import { useFocusWhileBusy } from "@/ui/overlays/useFocusWhileBusy";
import { Card } from "@/ui/surfaces/Card";
import { Illustration } from "@/ui/surfaces/Illustration";
import { PageHeading } from "@/ui/surfaces/PageHeading";
import { PlayerPage } from "@/ui/surfaces/PlayerPage";
import { ProfileSkeleton } from "@/ui/surfaces/ProfileSkeleton";
import { RetryState } from "@/ui/surfaces/RetryState";
import { useToast } from "@/ui/toasts/useToast";
import { type OwnProfile, ownProfileApi } from "../own/ownProfile";
import type { EditWrite } from "./editPanel";
import { MoreFields } from "./MoreFields";
import { PictureSheet } from "./PictureSheet";
import {
  BIO_MAX_LENGTH,
  fieldsToSave,
  formOf,
  NAME_MAX_LENGTH,
  NAME_MIN_LENGTH,
  type ProfileField,
  refusedFields,
} from "./profileForm";
import { UsernamePanel, wantedUsername } from "./UsernamePanel";

/** `/settings/profile` */
export default function ProfileEditPage() {
  const { t } = useTranslation();
  const goBack = useGoBack(paths.settings);
  const { data, failed, reload } = useResource(ownProfileApi.read, { owner: useSessionToken() });
  return (
    <PlayerPage pattern="profile">
      <PageHeading
        title={t("profile.editTitle")}
        emblem={<Illustration name="customize" icon="palette" size="sm" />}
        actions={<IconButton icon="arrowPrev" label={t("common.back")} onClick={goBack} />}
      />
      {failed && <RetryState message={t("profile.notFound")} onRetry={reload} />}
      {!failed && !data && <ProfileSkeleton />}
      {data && <ProfileEditor key={data.publicId} loaded={data} />}
    </PlayerPage>
  );
}

/**
 * The loaded profile only seeds the state, so loading the same profile again doesn't overwrite
 * edits. The page keys this component by public id, which gives a different profile a fresh
 * editor.
 */
function ProfileEditor({ loaded }: { loaded: OwnProfile }) {
  const { t } = useTranslation();
  const pushToast = useToast();
  const [profile, setProfile] = useState(loaded);
  const [form, setForm] = useState(() => formOf(loaded));
  const [errors, setErrors] = useState<Partial<Record<string, string>>>({});
  const [moreOpen, setMoreOpen] = useState(false);
  const [pictureOpen, setPictureOpen] = useState(false);
  // Names the running write, or is null. The panels receive both the value and its setter, and
  // each write has to set it back to null when it ends, or all controls stay disabled.
  const [busy, setBusy] = useState<EditWrite | null>(null);
  const [username, setUsername] = useState(loaded.username);
  // `refocus` is a counter, not a flag: raising it from 1 to 2 is a change the panel can notice
  // even if it is already open.
  const [renaming, setRenaming] = useState({ open: false, refocus: 0 });
  // Derived from `profile` on each render, so data merged in by a panel moves the baseline without
  // touching the text being typed.
  const saved = formOf(profile);
  // Typing a change and then undoing it by hand counts as not edited, since the texts are compared
  // and no flag is kept.
  const edited = Object.entries(form).some(
    ([field, text]) => text !== saved[field as ProfileField],
  );
  useUpdateHold(edited || busy !== null);
  // Wraps the save button, which is disabled during a save and so can't hold the focus. The
  // wrapper's tabIndex of -1 lets scripts focus it but keeps it out of the tab order.
  const saving = useRef<HTMLDivElement>(null);
  useFocusWhileBusy(busy === "profile", saving);

  const change = (field: ProfileField) => (text: string) => {
    setForm((before) => ({ ...before, [field]: text }));
    // Drops the error of this field and keeps the others: with errors for name and bio, typing in
    // the bio leaves the one for name.
    setErrors(({ [field]: _, ...others }) => others);
  };
  // Merges onto the latest state, not the profile of the render in which a request began. Null
  // spreads to nothing, so it leaves the values as they are.
  const merge = useCallback((news: Partial<OwnProfile> | null) => {
    setProfile((before) => ({ ...before, ...news }));
  }, []);
  const say = useCallback(
    (icon: IconName, messageKey: string, tone: "success" | "danger") =>
      pushToast({ icon, messageKey, tone }),
    [pushToast],
  );
  const nameShort = () => t("profile.errors.nameShort", { min: NAME_MIN_LENGTH });

  async function save(): Promise<void> {
    if (busy !== null) return;
    // Spreading counts code points, so an emoji stored as two UTF-16 units still counts as one. A
    // name of exactly one is refused without a request; an empty name passes this check.
    if ([...readName(form.name)].length === 1) return setErrors({ name: nameShort() });
    setErrors({});
    setBusy("profile");
    const { ok, data, status } = await ownProfileApi.save(fieldsToSave(form));
    setBusy(null);
    if (ok) {
      // Fields in the response win, and those it leaves out keep their old values.
      const next = { ...profile, ...data };
      setProfile(next);
      // Refills the form from the saved profile, so it shows the values as the server returned
      // them and no longer counts as edited. The fields were disabled during the request, so no
      // typing is lost.
      setForm(formOf(next));
      // The username isn't saved by this button. If its draft still differs from the profile, the
      // message says so and the username panel is opened, so the player doesn't take it for saved.
      if (wantedUsername(username) === profile.username) {
        return say("save", "profile.saved", "success");
      }
      setRenaming(({ refocus }) => ({ open: true, refocus: refocus + 1 }));
      return say("save", "profile.savedButUsername", "success");
    }
    // Status 422 is the one case in which the response is read for refused fields. Other failures
    // give an empty list, which leaves just the general message.
    const refused = status === 422 ? refusedFields(data) : [];
    setErrors(
      Object.fromEntries(
        refused.map((field) => [field, field === "name" ? nameShort() : t("profile.errors.field")]),
      ),
    );
    // Name and bio are in view already, but the other fields can sit in the closed section. A
    // refused "birthYear", for example, opens it.
    if (refused.some((field) => field !== "name" && field !== "bio")) setMoreOpen(true);
    say("save", "profile.saveFailed", "danger");
  }

  return (
    <>
      <Card pad="lg" className="flex flex-col gap-ds-row">
        <div className="flex flex-wrap items-center gap-4">
          <Avatar
            url={profile.avatarUrl}
            avatar={form.avatar}
            appearance={profile.appearance}
            mark={profile}
            className="size-20"
          />
          <Button
            variant="neutral"
            disabled={busy !== null}
            icon={<Icon name="camera" size="sm" />}
            onClick={() => setPictureOpen(true)}
          >
            {t("profile.changeImage")}
          </Button>
        </div>
        <p className="text-ds-muted text-ds-sm">{t("profile.publicNote")}</p>
        <TextField
          name="player-name"
          autoComplete="nickname"
          label={t("profile.name")}
          placeholder={t("profile.namePlaceholder")}
          maxLength={NAME_MAX_LENGTH}
          value={form.name}
          error={errors.name}
          disabled={busy !== null}
          onChange={change("name")}
        />
        <TextArea
          rows={3}
          counter
          label={t("profile.bio")}
          placeholder={t("profile.bioPlaceholder")}
          maxLength={BIO_MAX_LENGTH}
          value={form.bio}
          error={errors.bio}
          disabled={busy !== null}
          onChange={change("bio")}
        />
      </Card>
      <Collapsible title={t("profile.moreInfo")} open={moreOpen} onOpenChange={setMoreOpen}>
        <MoreFields form={form} change={change} disabled={busy !== null} />
      </Collapsible>
      <div ref={saving} tabIndex={-1} className="outline-none">
        <Button
          block
          icon={<Icon name="check" size="sm" />}
          busy={busy === "profile"}
          disabled={busy !== null}
          onClick={() => void save()}
        >
          {t("profile.save")}
        </Button>
      </div>
      <UsernamePanel
        profile={profile}
        text={username}
        setText={setUsername}
        open={renaming.open}
        onOpenChange={(open) => setRenaming((before) => ({ ...before, open }))}
        refocus={renaming.refocus}
        busy={busy}
        setBusy={setBusy}
        onSaved={merge}
        say={say}
      />
      <PictureSheet
        open={pictureOpen}
        onClose={() => setPictureOpen(false)}
        hasPhoto={Boolean(profile.avatarUrl)}
        avatar={form.avatar}
        onAvatar={change("avatar")}
        busy={busy}
        setBusy={setBusy}
        onSaved={merge}
        say={say}
      />
    </>
  );
}
