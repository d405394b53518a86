/*
 * Guides the player through founding an alliance: name and tag, then the flag, then description
 * and join policy. All input lives in the sheet component, not in the steps, so moving back and
 * forth loses nothing. The last step sends everything in one request. A refusal is tied to the
 * field it concerns and leads back to that field's step, while a success swaps the form for a view
 * that celebrates the new alliance. The parent learns of the success only when the player leaves
 * that view.
 */
import { useId, useState } from "react";
import { isolateText } from "@/core/format";
import { readName } from "@/core/safeTexts";
import { useUpdateHold } from "@/core/update/useUpdate";
import { type Alliance, JOIN_POLICIES, type JoinPolicy } from "@/domain/alliances";
import { useTranslation } from "@/i18n/useTranslation";
import { AllianceEmblem } from "@/ui/alliances/AllianceEmblem";
import { FlagBuilder } from "@/ui/alliances/FlagBuilder";
import { randomFlagDesign } from "@/ui/alliances/randomFlagDesign";
import { Button } from "@/ui/buttons/Button";
import { SegmentedControl } from "@/ui/controls/SegmentedControl";
import { TextArea } from "@/ui/controls/TextArea";
import { TextField } from "@/ui/controls/TextField";
import { countTo } from "@/ui/foundations/countTo";
import { Icon } from "@/ui/icons/Icon";
import { Sheet } from "@/ui/overlays/Sheet";
import { allianceApi, allianceErrorKey } from "../allianceApi";
import { type AllianceField, editorFieldErrors } from "../editorFieldErrors";
import { TagField } from "../TagField";
import { TAG_LENGTH, useTagAvailability } from "../tag";

const MAX_NAME = 40;
const MAX_DESCRIPTION = 500;
/**
 * Steps count from 0, so there are three; the row of step marks is built from this value plus one.
 */
const LAST_STEP = 2;
/** The step that contains each field. */
const STEP_OF: Record<AllianceField, number> = { name: 0, tag: 0, description: 2 };

/** The server's error, and the field it is about. */
interface Refusal {
  /**
   * Translation key of the message.
   */
  key: string;
  /**
   * Left out when the error concerns no single field; it then stays until the next attempt.
   */
  field?: AllianceField;
  /**
   * What the field contained when the request was sent.
   */
  value?: string;
}

interface FoundAllianceSheetProps {
  open: boolean;
  onClose: () => void;
  /** Called after the alliance was created. */
  onFounded: () => void;
}

/** Creates an alliance in three steps. The input is kept when the sheet is closed. */
export function FoundAllianceSheet({ open, onClose, onFounded }: FoundAllianceSheetProps) {
  const { t } = useTranslation();
  const [step, setStep] = useState(0);
  const [name, setName] = useState("");
  const [tag, setTag] = useState("");
  // Passed as a function, so that a random flag is designed once per mount and not in each render.
  const [flag, setFlag] = useState(() => randomFlagDesign());
  const [description, setDescription] = useState("");
  const [joinPolicy, setJoinPolicy] = useState<JoinPolicy>("open");
  const [saving, setSaving] = useState(false);
  const [refusal, setRefusal] = useState<Refusal | null>(null);
  const [founded, setFounded] = useState<Alliance | null>(null);
  const verdict = useTagAvailability(tag, "");
  const headingId = useId();
  // The hold lasts while the form is open and ends with the success, when there is no more input
  // to lose.
  useUpdateHold(open && founded === null);

  /** An error is shown until its field changes. */
  const values: Record<AllianceField, string> = { name, tag, description };
  // Comparing values needs no reset in the change handlers. If the tag "abc" was refused, typing
  // "abcd" hides the error, and going back to "abc" shows it again.
  const isRefused = refusal && (!refusal.field || values[refusal.field] === refusal.value);
  const errorKey = isRefused ? refusal.key : null;
  // `TagField` shows errors about the tag itself, so they are kept out of the general alert above
  // the fields.
  const tagError = isRefused && refusal.field === "tag" ? refusal.key : null;
  // Measures the name as `readName` returns it, because that is the form sent to the server.
  const isNamed = readName(name).length >= 2 && tag.length >= TAG_LENGTH.least;
  // Only the first step can block. A tag whose check has no result yet doesn't: if it turns out to
  // be taken, the server's refusal brings the player back to this step.
  const mayGoOn = step > 0 || (isNamed && verdict.state !== "unavailable" && !tagError);

  // Sends the form and ends either in the success view or in a refusal. The old refusal is cleared
  // first, so no outdated error is visible during the request.
  async function found(): Promise<void> {
    setSaving(true);
    setRefusal(null);
    // A description of spaces only becomes empty, and the spread below then adds no `description`
    // property to the request.
    const about = description.trim();
    const { ok, data } = await allianceApi.create({
      name: readName(name),
      tag,
      ...(about && { description: about }),
      joinPolicy,
      flag,
    });
    setSaving(false);
    // A successful status alone isn't enough: without an alliance in the answer, the code goes on
    // as for a refusal.
    if (ok && data?.alliance) return setFounded(data.alliance);
    const key = allianceErrorKey(data);
    const fieldErrors = Object.entries(editorFieldErrors(key, data) ?? {});
    // Only the first field error is used. If there is none, both variables are undefined and the
    // general key is shown.
    const [field, fieldKey] = (fieldErrors[0] ?? []) as [AllianceField?, string?];
    setRefusal({ key: fieldKey ?? key, ...(field && { field, value: values[field] }) });
    // Without this jump, an error about the tag would appear on step 2, where its field isn't
    // visible. A refusal of "tag" leads to step 0, and one without a field leaves the step as it
    // is.
    if (field) setStep(STEP_OF[field]);
  }

  // Closing this sheet in whatever way calls `onFounded`, just like its button, so the parent
  // always gets to refresh the membership.
  if (founded) {
    return (
      <Sheet open={open} labelledBy={headingId} dismissLabel={null} onClose={onFounded}>
        <AllianceFoundedView alliance={founded} headingId={headingId} onEnter={onFounded} />
      </Sheet>
    );
  }
  return (
    <Sheet
      open={open}
      fitKeyboard
      busy={saving}
      title={t("alliance.found")}
      description={t(`alliance.foundSteps.${step}`)}
      onClose={onClose}
      footer={
        <>
          {step > 0 && (
            <Button variant="neutral" disabled={saving} onClick={() => setStep(step - 1)}>
              {t("common.back")}
            </Button>
          )}
          {step < LAST_STEP ? (
            <Button disabled={!mayGoOn} onClick={() => setStep(step + 1)}>
              {t("alliance.next")}
            </Button>
          ) : (
            <Button variant="success" busy={saving} onClick={() => void found()}>
              {t("alliance.found")}
            </Button>
          )}
        </>
      }
    >
      <div className="flex flex-col gap-ds-row">
        <span className="ds-founding-steps" aria-hidden="true">
          {countTo(LAST_STEP + 1).map((each) => (
            <span key={each} data-current={each === step || undefined} />
          ))}
        </span>
        {errorKey && !tagError && (
          <p role="alert" className="text-ds-danger text-ds-sm">
            {t(errorKey)}
          </p>
        )}
        {step === 0 && (
          <>
            <TextField
              label={t("alliance.form.name")}
              hint={t("alliance.form.nameHint")}
              maxLength={MAX_NAME}
              dir="auto"
              autoComplete="off"
              value={name}
              onChange={setName}
            />
            <TagField
              value={tag}
              onChange={setTag}
              verdict={verdict}
              error={tagError && t(tagError)}
            />
          </>
        )}
        {step === 1 && <FlagBuilder value={flag} onChange={setFlag} />}
        {step === 2 && (
          <>
            <TextArea
              counter
              label={t("alliance.form.description")}
              maxLength={MAX_DESCRIPTION}
              dir="auto"
              disabled={saving}
              value={description}
              onChange={setDescription}
            />
            <p className="font-bold text-ds-sm">{t("alliance.form.joinPolicy")}</p>
            <SegmentedControl
              size="sm"
              label={t("alliance.form.joinPolicy")}
              disabled={saving}
              value={joinPolicy}
              onChange={setJoinPolicy}
              options={JOIN_POLICIES.map((policy) => ({
                value: policy,
                label: t(`alliance.policies.${policy}`),
              }))}
            />
            <p className="text-ds-muted text-ds-sm">{t(`alliance.policyHints.${joinPolicy}`)}</p>
          </>
        )}
      </div>
    </Sheet>
  );
}

interface AllianceFoundedViewProps {
  alliance: Alliance;
  /**
   * Has to be the id given to the sheet as `labelledBy`, since this view's heading names the
   * dialog.
   */
  headingId: string;
  onEnter: () => void;
}

function AllianceFoundedView({ alliance, headingId, onEnter }: AllianceFoundedViewProps) {
  const { t } = useTranslation();
  return (
    <div className="flex flex-col items-center gap-ds-row text-center">
      <span className="ds-founded-emblem" data-motion="">
        <AllianceEmblem tone="primary" alliance={alliance} className="h-26 w-24" />
        {countTo(SPARKS).map((spark) => (
          <span key={spark} className="ds-founded-emblem__spark" />
        ))}
      </span>
      <h2 id={headingId} className="flex items-center gap-2 font-extrabold text-ds-xl">
        <Icon name="party" />
        {t("alliance.founded.title")}
      </h2>
      <p className="text-balance text-ds-muted">
        {t("alliance.founded.body", { name: isolateText(alliance.name) })}
      </p>
      <Button block variant="success" onClick={onEnter}>
        {t("alliance.founded.enter")}
      </Button>
    </div>
  );
}

/**
 * Can be declared below its use, because the component reads it only when rendering, after the
 * whole module has run.
 */
const SPARKS = 8;
