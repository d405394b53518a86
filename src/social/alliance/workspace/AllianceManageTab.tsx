/*
 * Shows the staff's tools as a stack of cards, each of which appears only if the viewer has the
 * matching right. Two of them are queues, for incoming applications and sent invitations. Both
 * turn their entries into rows with ready-made buttons and leave the drawing to QueueCard. Every
 * request from these queues goes through the run function received from the parent, and the shared
 * busy value shows which button is working.
 */
import type { ReactNode } from "react";
import type { Alliance, AllianceMember } from "@/domain/alliances";
import type { PlayerCard } from "@/domain/people";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { AllianceEmblem } from "@/ui/alliances/AllianceEmblem";
import { PlayerRow } from "@/ui/avatars/PlayerRow";
import { Button } from "@/ui/buttons/Button";
import { PillButton } from "@/ui/buttons/PillButton";
import type { Tone } from "@/ui/foundations/tones";
import { Icon, type IconName } from "@/ui/icons/Icon";
import { Panel } from "@/ui/surfaces/Panel";
import { Ribbon } from "@/ui/surfaces/Ribbon";
import { useOpenPlayerProfile } from "../../friends/useOpenPlayerProfile";
import { type AlliancePending, allianceApi } from "../allianceApi";
import { hasAlliancePermission } from "../roles";
import type { AllianceRun } from "../useAllianceRun";
import { AllianceDangerZone, type DangerZoneState } from "./AllianceDangerZone";

/**
 * Besides the data this takes busy and run from AllianceRun. They are collected as actions and
 * passed on unchanged to the cards that send requests.
 */
interface AllianceManageTabProps extends AllianceRun {
  alliance: Alliance;
  members: readonly AllianceMember[];
  /**
   * Handed on to the danger zone only.
   */
  me: string | null;
  /**
   * Null is treated like empty queues, so a card that is shown then displays its empty text.
   */
  pending: AlliancePending | null;
  /** Undefined for members who can't. */
  onEdit?: () => void;
  /**
   * Also decides whether the card with sent invitations appears, so members without this right see
   * neither the list nor its cancel buttons.
   */
  onInvite?: () => void;
  /**
   * Owned by the parent, because this tab is unmounted when another one is chosen and would lose
   * the state.
   */
  danger: DangerZoneState;
}

/** Applications, invitations and settings, for the staff. */
export function AllianceManageTab({
  alliance,
  members,
  me,
  pending,
  onEdit,
  onInvite,
  danger,
  ...actions
}: AllianceManageTabProps) {
  const { t } = useTranslation();
  const requests = pending?.requests ?? [];
  // Keeps the card visible as long as applications remain. If the policy changes from approval to
  // something else while two are waiting, length 2 still shows them; once both are handled the
  // card goes away.
  const asksForApproval = alliance.joinPolicy === "approval_required" || requests.length > 0;
  return (
    <>
      {onEdit && (
        <Panel className="flex items-center gap-3">
          <AllianceEmblem alliance={alliance} className="h-15 w-14" />
          <div className="flex min-w-0 flex-1 flex-col items-start gap-1">
            <h2 className="font-extrabold">{t("alliance.editor.cardTitle")}</h2>
            <p className="text-ds-muted text-ds-sm">{t("alliance.editor.cardBody")}</p>
            <Button
              size="sm"
              variant="neutral"
              icon={<Icon name="edit" size="sm" />}
              onClick={onEdit}
            >
              {t("alliance.header.edit")}
            </Button>
          </div>
        </Panel>
      )}
      {hasAlliancePermission(alliance, "view_admin") && asksForApproval && (
        <PendingApplicationsCard
          requests={requests}
          mayReview={hasAlliancePermission(alliance, "review_requests")}
          {...actions}
        />
      )}
      {onInvite && (
        <SentInvitationsCard
          invitations={pending?.invitations ?? []}
          onInvite={onInvite}
          {...actions}
        />
      )}
      {alliance.viewer?.isLeader && (
        <AllianceDangerZone
          alliance={alliance}
          members={members}
          me={me}
          {...danger}
          {...actions}
        />
      )}
    </>
  );
}

/**
 * busy holds the key of the running action, such as "approve:7", or a value that matches none of
 * the buttons.
 */
interface PendingApplicationsCardProps extends AllianceRun {
  requests: AlliancePending["requests"];
  /**
   * When false, the applications are listed without buttons. Seeing them requires view_admin,
   * deciding on them requires review_requests.
   */
  mayReview: boolean;
}

/**
 * Gives each button a key made of the action and the application's id. With id 7, "approve:7" and
 * "deny:7" differ, so only the pressed button shows as busy. The same key has to be used for run
 * and for the comparison, otherwise the button wouldn't react. The success entry is a translation
 * key, not a text.
 */
function PendingApplicationsCard({ requests, mayReview, busy, run }: PendingApplicationsCardProps) {
  const { t } = useTranslation();
  return (
    <QueueCard
      title={t("alliance.requests.title")}
      icon="mailQuestion"
      tone="success"
      empty={t("alliance.requests.empty")}
      rows={requests.map(({ id, applicant }) => ({
        id,
        player: applicant,
        buttons: mayReview && (
          <>
            <PillButton
              compact
              tone="success"
              icon="check"
              label={t("alliance.approve")}
              busy={busy === `approve:${id}`}
              onClick={() =>
                void run(`approve:${id}`, () => allianceApi.approveRequest(id), {
                  success: "alliance.done.approved",
                })
              }
            />
            <PillButton
              compact
              icon="close"
              label={t("alliance.reject")}
              busy={busy === `deny:${id}`}
              onClick={() =>
                void run(`deny:${id}`, () => allianceApi.rejectRequest(id), {
                  success: "alliance.done.declined",
                })
              }
            />
          </>
        ),
      }))}
    />
  );
}

/**
 * Has no separate flag for cancelling, unlike the applications: the card is shown only to members
 * who may invite, and each row gets its button.
 */
interface SentInvitationsCardProps extends AllianceRun {
  invitations: AlliancePending["invitations"];
  onInvite: () => void;
}

/**
 * Works like the applications card with a single action, under the prefix "cancel:". The invite
 * button sits in the footer, so it remains available when the list is empty.
 */
function SentInvitationsCard({ invitations, onInvite, busy, run }: SentInvitationsCardProps) {
  const { t } = useTranslation();
  return (
    <QueueCard
      title={t("alliance.outgoing.title")}
      icon="mailPlus"
      tone="info"
      empty={t("alliance.outgoing.empty")}
      rows={invitations.map(({ id, invitee }) => ({
        id,
        player: invitee,
        buttons: (
          <PillButton
            compact
            icon="close"
            label={t("alliance.cancelInvite")}
            busy={busy === `cancel:${id}`}
            onClick={() =>
              void run(`cancel:${id}`, () => allianceApi.cancelInvitation(id), {
                success: "alliance.done.inviteCancelled",
              })
            }
          />
        ),
      }))}
      footer={
        <Button
          block
          size="sm"
          variant="neutral"
          icon={<Icon name="addFriend" size="sm" />}
          onClick={onInvite}
        >
          {t("alliance.inviteFriends")}
        </Button>
      }
    />
  );
}

interface QueueCardProps {
  title: string;
  icon: IconName;
  tone: Tone;
  empty: string;
  /**
   * The id becomes the React key, so it has to be unique within a list. A null player draws no
   * row. The buttons are finished elements, which keeps this card unaware of requests and
   * permissions.
   */
  rows: readonly { id: string; player: PlayerCard | null; buttons: ReactNode }[];
  /**
   * Shown below both the list and the empty text.
   */
  footer?: ReactNode;
}

/** A list of pending invitations or applications. */
function QueueCard({ title, icon, tone, empty, rows, footer }: QueueCardProps) {
  // Formats the count in the ribbon for the user's language.
  const { format } = useNumberFormat();
  const openProfile = useOpenPlayerProfile();
  return (
    <Panel pad="none">
      <Ribbon as="h2" tone={tone} icon={<Icon name={icon} size="sm" />} aside={format(rows.length)}>
        {title}
      </Ribbon>
      {rows.length === 0 ? (
        <p className="p-ds-panel text-ds-muted text-ds-sm">{empty}</p>
      ) : (
        <ul className="divide-y divide-ds-line">
          {rows.map(
            ({ id, player, buttons }) =>
              player && (
                <PlayerRow
                  key={id}
                  card={player}
                  variant="list"
                  details={false}
                  onOpen={openProfile}
                >
                  {buttons}
                </PlayerRow>
              ),
          )}
        </ul>
      )}
      {footer && <div className="p-ds-row pt-0">{footer}</div>}
    </Panel>
  );
}
