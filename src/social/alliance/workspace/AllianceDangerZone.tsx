/*
 * Shows a collapsible section for handing over or disbanding an alliance, each behind its own
 * confirmation. A transfer takes two steps: a choice in the action sheet sets `heir`, then a modal
 * asks for consent. Both requests go through `run`, which shows the results as toasts, while
 * `busy` marks the matching control. The parent holds `open`; the steps of the dialogs are local
 * state.
 */
import { useEffect, useRef, useState } from "react";
import { isolateText } from "@/core/format";
import type { Alliance, AllianceMember } from "@/domain/alliances";
import { useTranslation } from "@/i18n/useTranslation";
import { AllianceRoleBadge } from "@/ui/alliances/AllianceFacts";
import { Avatar } from "@/ui/avatars/Avatar";
import { Button } from "@/ui/buttons/Button";
import { scrollBehavior } from "@/ui/foundations/motion";
import { Icon } from "@/ui/icons/Icon";
import { ActionRow } from "@/ui/navigation/ActionRow";
import { ActionSheet } from "@/ui/navigation/ActionSheet";
import { Collapsible } from "@/ui/navigation/Collapsible";
import { ConfirmModal } from "@/ui/overlays/ConfirmModal";
import { sortRoster } from "../AllianceRoster";
import { allianceApi } from "../allianceApi";
import type { AllianceRun } from "../useAllianceRun";

export interface DangerZoneState {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  /** Scrolls to this section each time the number changes. */
  reveals: number;
}

/**
 * `run` and `busy` belong together: `busy` has to report the actions started with this `run`, or
 * the controls would not show their progress.
 */
interface AllianceDangerZoneProps extends AllianceRun, DangerZoneState {
  alliance: Alliance;
  members: readonly AllianceMember[];
  me: string | null;
}

/** Transfers the leadership or deletes the alliance. */
export function AllianceDangerZone({
  alliance,
  members,
  me,
  busy,
  run,
  open,
  onOpenChange,
  reveals,
}: AllianceDangerZoneProps) {
  const { t, language } = useTranslation();
  const zone = useRef<HTMLDivElement>(null);
  const [choosing, setChoosing] = useState(false);
  // Stays set after the modal closes, so `asking` decides whether the modal is open, not this
  // value.
  const [heir, setHeir] = useState<AllianceMember | null>(null);
  // One value serves both confirmations, so they can't be open at the same time.
  const [asking, setAsking] = useState<"transfer" | "disband" | null>(null);
  // The player can't be their own heir. If nobody else is left, as in an alliance of one or before
  // the members are loaded, the transfer button is disabled.
  const others = sortRoster(members, language).filter(({ publicId }) => publicId !== me);
  useEffect(() => {
    // Zero means that no scroll was requested, so a first render with 0 leaves the page where it
    // is. Going from 1 to 2 scrolls again, which a boolean that stays true would not do. The ref
    // is on the outer element, which exists even while the section is collapsed.
    if (reveals > 0) zone.current?.scrollIntoView({ behavior: scrollBehavior(), block: "center" });
  }, [reveals]);

  async function transfer({ publicId }: AllianceMember): Promise<void> {
    // `run` returns true only for a confirmed success. After an error the modal stays open with
    // the same heir, so the player can try again or close it.
    const done = await run("transfer", () => allianceApi.transfer(alliance.id, publicId), {
      success: "alliance.done.transferred",
    });
    if (done) setAsking(null);
  }

  return (
    <div ref={zone}>
      <Collapsible
        title={t("alliance.danger.title")}
        icon={<Icon name="warning" size="sm" />}
        open={open}
        onOpenChange={onOpenChange}
      >
        <div className="flex flex-col gap-ds-row text-ds-sm">
          <p>{t("alliance.leaderCannotLeave")}</p>
          <Button
            variant="neutral"
            disabled={others.length === 0}
            icon={<Icon name="crownHost" size="sm" />}
            onClick={() => setChoosing(true)}
          >
            {t("alliance.transfer")}
          </Button>
          <p className="text-ds-muted">{t("alliance.danger.transferBody")}</p>
          <Button
            variant="danger"
            disabled={busy === "disband"}
            icon={<Icon name="trash" size="sm" />}
            onClick={() => setAsking("disband")}
          >
            {t("alliance.disband")}
          </Button>
          <p className="text-ds-muted">{t("alliance.danger.disbandBody")}</p>
        </div>
      </Collapsible>
      <ActionSheet
        open={choosing}
        title={t("alliance.transfer")}
        description={t("alliance.transferHint")}
        onClose={() => setChoosing(false)}
      >
        {others.map((member) => (
          <ActionRow
            key={member.publicId}
            icon={
              <Avatar
                url={member.avatarUrl}
                avatar={member.avatar}
                appearance={member.appearance}
                className="size-9"
              />
            }
            label={<bdi>{member.name}</bdi>}
            description={<AllianceRoleBadge medallion size="sm" role={member.role} />}
            onClick={() => {
              // The sheet closes and the modal opens in one update, with the heir already set for
              // its title and its confirm handler.
              setChoosing(false);
              setHeir(member);
              setAsking("transfer");
            }}
          />
        ))}
      </ActionSheet>
      <ConfirmModal
        open={asking === "transfer"}
        tone="primary"
        title={t("alliance.confirm.transfer.title", { name: isolateText(heir?.name ?? "") })}
        description={t("alliance.confirm.transfer.body")}
        confirmLabel={t("alliance.transfer")}
        busy={busy === "transfer"}
        onConfirm={() => void (heir && transfer(heir))}
        onClose={() => setAsking(null)}
      />
      <ConfirmModal
        open={asking === "disband"}
        title={t("alliance.confirm.disband.title")}
        description={t("alliance.confirm.disband.body", { name: isolateText(alliance.name) })}
        confirmLabel={t("alliance.disband")}
        onConfirm={() => {
          // Unlike a transfer, this closes the modal before the request starts. Progress then
          // shows as the disabled disband button, and an error appears only as the toast from
          // `run`.
          setAsking(null);
          void run("disband", () => allianceApi.disband(alliance.id));
        }}
        onClose={() => setAsking(null)}
      />
    </div>
  );
}
