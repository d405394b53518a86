/*
 * Shows one member in a sheet, with the actions that the viewer's role permits. A role change is
 * saved from within the sheet, while removal and transfer first close it and then ask in a
 * separate dialog. All requests go through the shared run function under a key made of the action
 * and the member's id, and busy is compared with these keys. Both the sheet and the dialog keep
 * their last content, so that they don't go blank while closing.
 */
import { useLayoutEffect, useRef, useState } from "react";
import { isolateText } from "@/core/format";
import type { Alliance, AllianceMember, AllianceRole } from "@/domain/alliances";
import { useShortDate } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { AllianceRoleBadge } from "@/ui/alliances/AllianceFacts";
import { Avatar } from "@/ui/avatars/Avatar";
import { Button } from "@/ui/buttons/Button";
import { SegmentedControl } from "@/ui/controls/SegmentedControl";
import { Icon } from "@/ui/icons/Icon";
import { ConfirmModal } from "@/ui/overlays/ConfirmModal";
import { Sheet } from "@/ui/overlays/Sheet";
import { Spinner } from "@/ui/surfaces/Spinner";
import { PlayerProfileLink } from "../../friends/PlayerProfileLink";
import { allianceApi } from "../allianceApi";
import {
  ALLIANCE_ROLE_LADDER,
  ALLIANCE_ROLE_RANK,
  allianceMemberActions,
  allianceRoleChoices,
} from "../roles";
import type { AllianceRun } from "../useAllianceRun";

interface MemberSheetProps extends AllianceRun {
  alliance: Alliance;
  /** Null while closed. */
  member: AllianceMember | null;
  /**
   * Public id of the viewer, which decides together with the alliance and the member what is
   * permitted.
   */
  me: string | null;
  onOpenProfile: (publicId: string) => void;
  onClose: () => void;
}

/** Actions for a member: change the role, remove, transfer the leadership. */
export function MemberSheet({
  alliance,
  member,
  me,
  busy,
  run,
  onOpenProfile,
  onClose,
}: MemberSheetProps) {
  const { t } = useTranslation();
  // What the dialog asks and about whom. It holds its own copy of the member, because the member
  // prop becomes null as soon as the sheet closes.
  const [question, setQuestion] = useState<{
    kind: "kick" | "transfer";
    member: AllianceMember;
  } | null>(null);
  // Kept apart from question, which is never reset: closing the dialog only turns this off, so its
  // texts remain until the next question.
  const [confirming, setConfirming] = useState(false);
  // Keeps the content during the exit animation.
  const last = useRef(member);
  const shown = member ?? last.current;
  // Runs after each render. When member turns null, shown falls back to the stored member and
  // stores it again, so the value survives further renders.
  useLayoutEffect(() => {
    last.current = shown;
  });

  // Worked out again on each render with the current alliance. If the viewer loses the right while
  // the dialog is open, mayStill is no longer true and the dialog closes.
  const may = question && allianceMemberActions(alliance, question.member, me);
  const mayStill = question?.kind === "kick" ? may?.canKick : may?.canTransfer;

  function ask(kind: "kick" | "transfer"): void {
    if (!shown) return;
    // The sheet closes before the dialog opens, so the two don't lie on top of each other. The
    // call doesn't disturb shown, which was fixed for this render.
    onClose();
    setQuestion({ kind, member: shown });
    setConfirming(true);
  }

  async function confirm(): Promise<void> {
    if (!question) return;
    const { kind, member: subject } = question;
    // The kind is also the name of the method on allianceApi and part of the translation keys, so
    // renaming "kick" or "transfer" means changing all of them together.
    const done = await run(
      `${kind}:${subject.publicId}`,
      () => allianceApi[kind](alliance.id, subject.publicId),
      { success: kind === "kick" ? "alliance.done.removed" : "alliance.done.transferred" },
    );
    // After a failure the dialog stays open, and the player can try again or cancel.
    if (done) setConfirming(false);
  }

  return (
    <>
      <Sheet open={member !== null} title={<bdi>{shown?.name}</bdi>} onClose={onClose}>
        {shown && (
          <MemberActions
            alliance={alliance}
            member={shown}
            me={me}
            busy={busy}
            run={run}
            onAsk={ask}
            onDone={onClose}
            onOpenProfile={(publicId) => {
              // Closes this sheet first, so that the profile doesn't open behind or above it.
              onClose();
              onOpenProfile(publicId);
            }}
          />
        )}
      </Sheet>
      {question && (
        <ConfirmModal
          open={confirming && mayStill === true}
          tone={question.kind === "kick" ? "danger" : "primary"}
          title={t(`alliance.confirm.${question.kind}.title`, {
            name: isolateText(question.member.name),
          })}
          description={t(`alliance.confirm.${question.kind}.body`)}
          confirmLabel={t(`alliance.${question.kind}`)}
          busy={busy === `${question.kind}:${question.member.publicId}`}
          onConfirm={() => void confirm()}
          onClose={() => setConfirming(false)}
        />
      )}
    </>
  );
}

interface MemberActionsProps extends AllianceRun {
  alliance: Alliance;
  member: AllianceMember;
  me: string | null;
  /**
   * Only reports the wish. The dialog belongs to the parent, because this content goes away with
   * the sheet.
   */
  onAsk: (kind: "kick" | "transfer") => void;
  /**
   * Called after a role change was saved, not after a failed one.
   */
  onDone: () => void;
  onOpenProfile: (publicId: string) => void;
}

function MemberActions({
  alliance,
  member,
  me,
  busy,
  run,
  onAsk,
  onDone,
  onOpenProfile,
}: MemberActionsProps) {
  const { t } = useTranslation();
  const shortDate = useShortDate();
  const { publicId, name, role, joinedAt } = member;
  const choices = allianceRoleChoices(alliance, member, me);
  const { canKick, canTransfer } = allianceMemberActions(alliance, member, me);
  // True only while this member's role is being saved, which shows the spinner. The controls react
  // to busy !== null instead, so any running action blocks them all.
  const isSaving = busy === `role:${publicId}`;

  async function setRole(next: AllianceRole): Promise<void> {
    // A higher number means a higher role: going from rank 1 to rank 2 shows the plus shield,
    // going back shows the minus shield.
    const rises = ALLIANCE_ROLE_RANK[next] > ALLIANCE_ROLE_RANK[role];
    const done = await run(
      `role:${publicId}`,
      () => allianceApi.setRole(alliance.id, publicId, next),
      { icon: rises ? "shieldPlus" : "shieldMinus", success: "alliance.done.roleChanged" },
    );
    if (done) onDone();
  }

  // The role options are filtered from the ladder, not taken from choices, to keep the ladder's
  // order. The current role is added even if it isn't a choice, because the control needs an
  // option for its selected value. Without any choices the control is left out.
  return (
    <div className="flex flex-col gap-ds-row">
      <PlayerProfileLink
        publicId={publicId}
        name={name}
        onOpen={onOpenProfile}
        className="ds-card flex items-center gap-3 p-ds-row"
      >
        <Avatar
          url={member.avatarUrl}
          avatar={member.avatar}
          appearance={member.appearance}
          mark={member}
          className="size-12"
        />
        <span className="flex flex-1 flex-col items-start gap-1">
          <AllianceRoleBadge medallion role={role} />
          {joinedAt !== null && (
            <span className="text-ds-muted text-ds-xs">
              {t("alliance.sheet.memberSince", { date: shortDate(joinedAt) })}
            </span>
          )}
        </span>
        <Icon name="arrowNext" size="sm" className="ds-alliance-chevron" />
      </PlayerProfileLink>
      {choices.length > 0 && (
        <>
          <p className="flex items-center gap-2 font-bold text-ds-sm">
            {t("alliance.sheet.role")}
            {isSaving && <Spinner label={t("alliance.sheet.roleSaving")} />}
          </p>
          <SegmentedControl<AllianceRole>
            label={t("alliance.sheet.role")}
            value={role}
            busy={busy !== null}
            onChange={(next) => void setRole(next)}
            options={ALLIANCE_ROLE_LADDER.filter(
              (each) => each === role || choices.includes(each),
            ).map((each) => ({ value: each, label: t(`alliance.roles.${each}`) }))}
          />
        </>
      )}
      {canTransfer && (
        <>
          <Button
            block
            variant="neutral"
            disabled={busy !== null}
            icon={<Icon name="crownHost" size="sm" />}
            aria-describedby="transfer-hint"
            onClick={() => onAsk("transfer")}
          >
            {t("alliance.transfer")}
          </Button>
          <p id="transfer-hint" className="text-center text-ds-muted text-ds-xs">
            {t("alliance.transferHint")}
          </p>
        </>
      )}
      {canKick && (
        <Button
          block
          variant="danger"
          disabled={busy !== null}
          icon={<Icon name="removeFriend" size="sm" />}
          onClick={() => onAsk("kick")}
        >
          {t("alliance.kick")}
        </Button>
      )}
    </div>
  );
}
