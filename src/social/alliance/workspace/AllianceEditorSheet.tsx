/*
 * Edits an alliance's name, description, join policy and tag in one sheet and sends them as a
 * single request. On each render the draft is derived from the held state and the current
 * alliance, and changeOf reduces it to the difference between the two. That difference decides
 * which footer is shown, whether saving is allowed and what the request contains. TagEditor
 * reports its edits into the same draft, while the flag has its own sheet and its own request,
 * outside the draft.
 */
import { useState } from "react";
import { useUpdateHold } from "@/core/update/useUpdate";
import type { Alliance } from "@/domain/alliances";
import { useDateTimeFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { AllianceEmblem } from "@/ui/alliances/AllianceEmblem";
import { AllianceTagChip } from "@/ui/alliances/AllianceFacts";
import { AlliancePolicyPicker } from "@/ui/alliances/AlliancePolicyPicker";
import { Button } from "@/ui/buttons/Button";
import { TextArea } from "@/ui/controls/TextArea";
import { TextField } from "@/ui/controls/TextField";
import { Icon } from "@/ui/icons/Icon";
import { ConfirmModal } from "@/ui/overlays/ConfirmModal";
import { Sheet } from "@/ui/overlays/Sheet";
import { RetryLine } from "@/ui/surfaces/RetryLine";
import { useToast } from "@/ui/toasts/useToast";
import { allianceApi } from "../allianceApi";
import { type AllianceField, editorFieldErrors } from "../editorFieldErrors";
import { TagField } from "../TagField";
import { useTagAvailability } from "../tag";
import type { MyAllianceView } from "../useMyAlliance";
import { changeOf, draftOf, type EditorDraft, followNews } from "./editorDraft";
import { FlagEditorSheet } from "./FlagEditorSheet";

/**
 * Upper limit of the name field only. The lower limit of two characters is checked by isShort
 * while rendering.
 */
const MAX_NAME = 40;
const MAX_DESCRIPTION = 500;
/** Minimum number of days between two changes of the tag. */
const TAG_DAYS = 30;

/**
 * act runs the save request and answers with a message key, null or undefined, which save tells
 * apart. refresh is used for the retry line and handed on to the flag sheet.
 */
interface AllianceEditorSheetProps extends Pick<MyAllianceView, "act" | "refresh"> {
  open: boolean;
  /**
   * May be replaced by newer data while the sheet is open. The draft is therefore compared with
   * the current value on each render, not with the one from opening.
   */
  alliance: Alliance;
  /** Saving isn't possible at the moment. */
  unavailable: boolean;
  /**
   * Closes without asking. The sheet's own close request goes through leave first, so that unsaved
   * changes aren't lost unnoticed.
   */
  onClose: () => void;
}

export function AllianceEditorSheet({
  open,
  alliance,
  unavailable,
  act,
  refresh,
  onClose,
}: AllianceEditorSheetProps) {
  const { t } = useTranslation();
  const pushToast = useToast();
  // Null while nothing is being edited. In that state the draft is read straight from the alliance
  // and isn't stored.
  const [held, setDraft] = useState<EditorDraft | null>(null);
  const draft = held ? followNews(held, alliance) : draftOf(alliance);
  // Storing the draft during rendering makes React render again at once. This ends only when draft
  // and held are the same object, so followNews has to return its argument itself when there is
  // nothing to adopt. A fresh copy each time would loop. With the sheet closed nothing is stored,
  // so the reset in onClosed lasts.
  if (open && draft !== held) setDraft(draft);
  // Holds translation keys, not finished texts. errorOf translates them while rendering.
  const [errors, setErrors] = useState<Partial<Record<AllianceField, string>>>({});
  const [saving, setSaving] = useState(false);
  // Stays set after the user confirms discarding and is cleared in onClosed. The modal still
  // disappears at once, because it also requires open.
  const [discarding, setDiscarding] = useState(false);
  const [paintsFlag, setPaintsFlag] = useState(false);
  // The draft exists only in this component's state, so the hold lasts as long as the sheet is
  // open.
  useUpdateHold(open);

  // Contains just the fields that differ from the alliance. If only the description was edited,
  // name and tag are undefined, so the checks below leave them alone and the request doesn't
  // mention them.
  const change = changeOf(draft, alliance);
  const isChanged = Object.keys(change).length > 0;
  // Applies to a changed name only. Changing "Stars" to "S" blocks saving, but an existing
  // one-letter name doesn't stop someone from editing the description.
  const isShort = change.name !== undefined && change.name.length < 2;
  // An unchanged tag is passed as an empty string. The hook still has to be called then, since
  // hooks must run on each render.
  const verdict = useTagAvailability(change.tag ?? "", alliance.tag);
  // An emptied field gives "" and blocks saving, whereas an unchanged tag is undefined and passes
  // the first test. While the availability check is running saving is blocked too, so a tag isn't
  // sent before its verdict is in.
  const isTagBlocked =
    change.tag === "" || verdict.state === "checking" || verdict.state === "unavailable";

  // Builds on draft rather than held, so that what followNews adopted is kept. Editing a field
  // also removes its error, which referred to the previous value. The join policy passes null
  // because it has no place to show an error.
  function edit(field: AllianceField | null, part: Partial<EditorDraft>): void {
    setDraft({ ...draft, ...part });
    if (field) setErrors({ ...errors, [field]: undefined });
  }

  // Shared by the footer buttons and the sheet's own close request. With an empty difference it
  // closes directly, otherwise it only opens the confirmation.
  function leave(): void {
    if (isChanged) setDiscarding(true);
    else onClose();
  }

  // Leaves the sheet open with the draft intact unless act returns null. A refusal is shown at the
  // fields where editorFieldErrors can assign it, and as a toast otherwise.
  async function save(): Promise<void> {
    setErrors({});
    setSaving(true);
    // act hands back only a key, so the body of a refused answer is kept here for
    // editorFieldErrors, which needs both.
    let refusal: unknown = null;
    const verdictKey = await act(async () => {
      const answer = await allianceApi.update(alliance.id, change);
      if (!answer.ok) refusal = answer.data;
      return answer;
    });
    setSaving(false);
    // Undefined means neither success nor a message to show. It has to be told apart from null,
    // which stands for success, so a plain falsy check would be wrong here.
    if (verdictKey === undefined) return;
    if (verdictKey === null) {
      pushToast({ icon: "save", messageKey: "alliance.editor.saved", tone: "success" });
      return onClose();
    }
    const refused = editorFieldErrors(verdictKey, refusal);
    if (refused) setErrors(refused);
    else pushToast({ icon: "save", messageKey: verdictKey, tone: "danger" });
  }

  const errorOf = (field: AllianceField) => errors[field] && t(errors[field]);
  return (
    <>
      <Sheet
        open={open}
        fitKeyboard
        busy={saving}
        title={t("alliance.editor.title")}
        dismissLabel={null}
        onClose={leave}
        onClosed={() => {
          // The component stays mounted between openings, so the state is emptied by hand.
          // Otherwise the next opening would continue with the old draft instead of starting from
          // the alliance.
          setDraft(null);
          setErrors({});
          setDiscarding(false);
        }}
        footer={
          isChanged ? (
            <>
              <Button variant="ghost" disabled={saving} onClick={leave}>
                {t("common.cancel")}
              </Button>
              <Button
                variant="success"
                busy={saving}
                disabled={unavailable || isShort || isTagBlocked}
                onClick={() => void save()}
              >
                {t("alliance.editor.save")}
              </Button>
            </>
          ) : (
            <Button variant="neutral" onClick={leave}>
              {t("common.close")}
            </Button>
          )
        }
      >
        <div className="flex flex-col gap-ds-stack">
          {unavailable && (
            <RetryLine message={t("alliance.editor.unavailable")} onRetry={refresh} />
          )}
          <div className="flex items-center gap-3">
            <AllianceEmblem alliance={alliance} className="h-17 w-16" />
            <div className="flex flex-1 flex-col items-start gap-1">
              <span className="font-bold text-ds-sm">{t("alliance.editor.flag")}</span>
              <Button
                size="sm"
                variant="neutral"
                disabled={saving || unavailable}
                icon={<Icon name="palette" size="sm" />}
                onClick={() => setPaintsFlag(true)}
              >
                {t("alliance.editor.changeFlag")}
              </Button>
              <span className="text-ds-muted text-ds-xs">{t("alliance.editor.flagHint")}</span>
            </div>
          </div>
          <TextField
            label={t("alliance.form.name")}
            hint={t("alliance.form.nameHint")}
            error={isShort ? t("alliance.editor.nameShort") : errorOf("name")}
            maxLength={MAX_NAME}
            dir="auto"
            autoComplete="off"
            disabled={saving}
            value={draft.name}
            onChange={(name) => edit("name", { name })}
          />
          <TextArea
            counter
            label={t("alliance.form.description")}
            error={errorOf("description")}
            maxLength={MAX_DESCRIPTION}
            dir="auto"
            disabled={saving}
            value={draft.description}
            onChange={(description) => edit("description", { description })}
          />
          <div className="flex flex-col gap-2">
            <span className="font-bold text-ds-sm">{t("alliance.form.joinPolicy")}</span>
            <AlliancePolicyPicker
              label={t("alliance.form.joinPolicy")}
              disabled={saving}
              value={draft.joinPolicy}
              onChange={(joinPolicy) => edit(null, { joinPolicy })}
            />
          </div>
          <TagEditor
            alliance={alliance}
            draft={draft}
            verdict={verdict}
            error={errorOf("tag")}
            disabled={saving}
            onEdit={(part) => edit("tag", part)}
          />
        </div>
      </Sheet>
      <ConfirmModal
        open={open && discarding}
        title={t("alliance.confirm.discard.title")}
        description={t("alliance.confirm.discard.body")}
        confirmLabel={t("alliance.confirm.discard.confirm")}
        cancelLabel={t("alliance.confirm.discard.keep")}
        onConfirm={onClose}
        onClose={() => setDiscarding(false)}
      />
      <FlagEditorSheet
        open={open && paintsFlag}
        alliance={alliance}
        unavailable={unavailable}
        refresh={refresh}
        onClose={() => setPaintsFlag(false)}
      />
    </>
  );
}

interface TagEditorProps {
  alliance: Alliance;
  draft: EditorDraft;
  /**
   * Computed in the parent, because the save button depends on it as well.
   */
  verdict: ReturnType<typeof useTagAvailability>;
  error?: string;
  disabled: boolean;
  /**
   * Merged into the draft by the parent, which also clears the tag error.
   */
  onEdit: (part: Partial<EditorDraft>) => void;
}

/**
 * Shows one of three states: a date while tagChangeableAt is set, a button that starts the change,
 * or the input with its warning. Going back from the input resets changesTag and the typed tag
 * together, so the abandoned text doesn't stay in the draft.
 */
function TagEditor({ alliance, draft, verdict, error, disabled, onEdit }: TagEditorProps) {
  const { t } = useTranslation();
  const date = useDateTimeFormat({ dateStyle: "medium" });
  // tagChangeableAt is in seconds and is multiplied by 1000 for the formatter, so 86,400 becomes
  // 86,400,000 milliseconds. Only null opens the editing controls.
  const { tag, tagChangeableAt } = alliance;
  return (
    <div className="flex flex-col items-start gap-2">
      <span className="font-bold text-ds-sm">{t("alliance.form.tag")}</span>
      <span className="flex items-center gap-2 text-ds-muted text-ds-sm">
        {t("alliance.editor.tagCurrent")}
        <AllianceTagChip tag={tag} />
      </span>
      {tagChangeableAt !== null && (
        <p className="text-ds-muted text-ds-sm">
          {t("alliance.tagCooldown", { date: date.format(tagChangeableAt * 1000) })}
        </p>
      )}
      {tagChangeableAt === null && !draft.changesTag && (
        <Button
          size="sm"
          variant="neutral"
          disabled={disabled}
          icon={<Icon name="edit" size="sm" />}
          onClick={() => onEdit({ changesTag: true })}
        >
          {t("alliance.editor.changeTag")}
        </Button>
      )}
      {tagChangeableAt === null && draft.changesTag && (
        <>
          <p className="text-ds-sm">{t("alliance.editor.tagWarning", { count: TAG_DAYS })}</p>
          <div className="w-full">
            <TagField
              value={draft.tag}
              onChange={(typed) => onEdit({ tag: typed })}
              verdict={verdict}
              error={error}
              disabled={disabled}
            />
          </div>
          <Button
            size="sm"
            variant="ghost"
            disabled={disabled}
            onClick={() => onEdit({ changesTag: false, tag })}
          >
            {t("alliance.editor.keepTag")}
          </Button>
        </>
      )}
    </div>
  );
}
