/*
 * Lets a player upload a photo, remove it, or pick a built-in portrait if there is no photo. A
 * picked file is checked and opens the crop dialog, whose result is uploaded. Uploading and
 * removing write to the server at once and report the new profile data to the parent, whereas a
 * built-in portrait is only passed on as a choice. All writes share the parent's `busy` value.
 */
import "./edit.css";
import { useState } from "react";
import { useUpdateHold } from "@/core/update/useUpdate";
import { useTranslation } from "@/i18n/useTranslation";
import { builtInAvatars } from "@/ui/avatars/builtInAvatars";
import { Button } from "@/ui/buttons/Button";
import { FilePickButton } from "@/ui/controls/FilePickButton";
import { RadioGroup } from "@/ui/controls/RadioGroup";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { toneClasses } from "@/ui/foundations/tones";
import { Icon } from "@/ui/icons/Icon";
import { ConfirmModal } from "@/ui/overlays/ConfirmModal";
import { Sheet } from "@/ui/overlays/Sheet";
import { ownProfileApi } from "../own/ownProfile";
import { AvatarCropDialog } from "./AvatarCropDialog";
import type { EditPanelProps } from "./editPanel";

interface PictureSheetProps extends EditPanelProps {
  open: boolean;
  onClose: () => void;
  /** The player has uploaded a photo. */
  hasPhoto: boolean;
  /** Id of the selected built-in portrait. */
  avatar: string;
  onAvatar: (id: string) => void;
}

/**
 * Limits what the file picker suggests. `pick` checks the type again, more loosely, and accepts
 * other image types too.
 */
const PHOTO_TYPES = "image/jpeg,image/png,image/webp";
/**
 * 12 * 1024 * 1024 = 12,582,912 bytes. A file of exactly this size still passes. The limit applies
 * to the picked file, before cropping.
 */
const MAX_BYTES = 12 * 1024 * 1024;

export function PictureSheet({
  open,
  onClose,
  hasPhoto,
  avatar,
  onAvatar,
  busy,
  setBusy,
  onSaved,
  say,
}: PictureSheetProps) {
  const { t } = useTranslation();
  const [photo, setPhoto] = useState<File | null>(null);
  const [removing, setRemoving] = useState(false);
  // Also true during a removal, because both writes use the value "photo"; the confirmation dialog
  // relies on that for its busy state.
  const uploading = busy === "photo";
  // Holds for as long as a picked photo is in the crop dialog, since the file and its crop exist
  // only in memory.
  useUpdateHold(photo !== null);

  function pick(file: File): void {
    // Size is checked before type, so a huge file of a wrong type gets the message about its size.
    if (file.size > MAX_BYTES) say("camera", "profile.photoTooLarge", "danger");
    else if (file.type.startsWith("image/")) setPhoto(file);
    else say("camera", "profile.photoFailed", "danger");
  }

  async function upload(cropped: File): Promise<void> {
    // Another write may be running, such as a profile save from the page; this one is then
    // dropped, not queued.
    if (busy !== null) return;
    setBusy("photo");
    const { ok, data } = await ownProfileApi.upload(cropped);
    setBusy(null);
    // Returns with the photo still set, so the crop dialog stays open and the player can try again
    // with the same crop.
    if (!ok) return say("camera", "profile.photoFailed", "danger");
    // The new data reaches the parent before the dialog and the sheet close, so the page behind
    // them already has the new picture.
    onSaved(data);
    setPhoto(null);
    onClose();
    say("camera", "profile.saved", "success");
  }

  async function remove(): Promise<void> {
    if (busy !== null) return;
    setBusy("photo");
    const { ok, data } = await ownProfileApi.removePhoto();
    setBusy(null);
    // Closes the confirmation on failure as well; the message then tells how it went, and the
    // sheet itself stays open.
    setRemoving(false);
    if (ok) onSaved(data);
    say("trash", ok ? "profile.saved" : "profile.photoFailed", ok ? "success" : "danger");
  }

  return (
    <Sheet
      open={open}
      busy={busy !== null}
      title={t("profile.changeImage")}
      description={t("profile.imageHint")}
      onClose={onClose}
    >
      <FilePickButton
        block
        accept={PHOTO_TYPES}
        icon={<Icon name="camera" size="sm" />}
        label={t("profile.uploadPhoto")}
        disabled={busy !== null}
        onPick={pick}
      />
      {hasPhoto ? (
        <Button
          block
          variant="danger"
          icon={<Icon name="trash" size="sm" />}
          disabled={busy !== null}
          onClick={() => setRemoving(true)}
        >
          {t("profile.removePhoto")}
        </Button>
      ) : (
        <RadioGroup
          focusOnly
          label={t("profile.pickAvatar")}
          value={avatar}
          disabled={busy !== null}
          className={joinClasses("profile-edit__avatars", toneClasses.special)}
          options={builtInAvatars.map(({ id, source, labelKey }) => ({
            value: id,
            name: t(labelKey),
            content: (
              <img src={source} alt="" width={96} height={96} loading="lazy" draggable={false} />
            ),
          }))}
          onChange={(id) => {
            // Goes into the page's form and isn't sent yet. It is saved with the other fields by
            // the page's save button.
            onAvatar(id);
            onClose();
          }}
        />
      )}
      {photo && (
        <AvatarCropDialog
          file={photo}
          uploading={uploading}
          onClose={() => setPhoto(null)}
          onInvalid={() => {
            // Dropping the photo unmounts the crop dialog but leaves the sheet open, so another
            // file can be picked.
            setPhoto(null);
            say("camera", "profile.photoFailed", "danger");
          }}
          onUpload={(cropped) => void upload(cropped)}
        />
      )}
      <ConfirmModal
        open={removing}
        busy={uploading}
        title={t("profile.removePhotoConfirm")}
        description={t("profile.removePhotoBody")}
        confirmLabel={t("profile.removePhoto")}
        onConfirm={() => void remove()}
        onClose={() => setRemoving(false)}
      />
    </Sheet>
  );
}
