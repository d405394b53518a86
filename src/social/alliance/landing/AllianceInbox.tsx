/*
 * Shows the invitations a player can accept or reject and the applications they can withdraw. Each
 * button gives `run` a key made of the verb and the entry's id, together with the API call. `busy`
 * is compared with the same key, so only the button that was pressed shows progress. A list
 * without entries gets no box, and with both lists empty nothing is drawn.
 */
import type { ReactNode } from "react";
import { isolateText } from "@/core/format";
import type { AllianceSummary } from "@/domain/alliances";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { AllianceEmblem } from "@/ui/alliances/AllianceEmblem";
import { AllianceTag } from "@/ui/alliances/AllianceFacts";
import { PillButton } from "@/ui/buttons/PillButton";
import type { Tone } from "@/ui/foundations/tones";
import { Icon, type IconName } from "@/ui/icons/Icon";
import { Panel } from "@/ui/surfaces/Panel";
import { Ribbon } from "@/ui/surfaces/Ribbon";
import { type AllianceApplication, type AllianceInvitation, allianceApi } from "../allianceApi";
import type { AllianceRun } from "../useAllianceRun";

/**
 * `busy` and `run` belong together: the keys compared with `busy` are the ones handed to `run`, so
 * both have to come from the same source.
 */
interface AllianceInboxProps extends AllianceRun {
  invitations: readonly AllianceInvitation[];
  applications: readonly AllianceApplication[];
}

/**
 * The outcome of `run` is dropped here, so an entry goes away only when the parent passes new
 * lists. The verb in the key keeps two buttons of one entry apart: for invitation "i7",
 * `accept:i7` marks the first button as busy and leaves `reject:i7` idle.
 */
export function AllianceInbox({ invitations, applications, busy, run }: AllianceInboxProps) {
  const { t } = useTranslation();
  return (
    <>
      {invitations.length > 0 && (
        <Box
          tone="special"
          icon="mail"
          title={t("alliance.inbox.title")}
          count={invitations.length}
        >
          {invitations.map(({ id, alliance, invitedBy }) => (
            <Entry
              key={id}
              alliance={alliance}
              details={t("alliance.inbox.from", {
                name: invitedBy ? isolateText(invitedBy.name) : "—",
              })}
            >
              <PillButton
                compact
                tone="primary"
                icon="check"
                label={t("alliance.accept")}
                busy={busy === `accept:${id}`}
                onClick={() => void run(`accept:${id}`, () => allianceApi.acceptInvitation(id))}
              />
              <PillButton
                compact
                icon="close"
                label={t("alliance.reject")}
                busy={busy === `reject:${id}`}
                onClick={() => void run(`reject:${id}`, () => allianceApi.rejectInvitation(id))}
              />
            </Entry>
          ))}
        </Box>
      )}
      {applications.length > 0 && (
        <Box
          tone="primary"
          icon="timer"
          title={t("alliance.applications.title")}
          count={applications.length}
        >
          {applications.map(({ id, alliance }) => (
            <Entry key={id} alliance={alliance}>
              <PillButton
                compact
                icon="close"
                label={t("alliance.withdraw")}
                busy={busy === `withdraw:${id}`}
                onClick={() => void run(`withdraw:${id}`, () => allianceApi.withdrawRequest(id))}
              />
            </Entry>
          ))}
        </Box>
      )}
    </>
  );
}

interface BoxProps {
  tone: Tone;
  icon: IconName;
  title: string;
  count: number;
  children: ReactNode;
}

/**
 * The children land directly in a `ul`, so they have to be list items, as `Entry` renders them.
 */
function Box({ tone, icon, title, count, children }: BoxProps) {
  const { format } = useNumberFormat();
  return (
    <Panel rise pad="none">
      <Ribbon as="h2" tone={tone} icon={<Icon name={icon} size="sm" />} aside={format(count)}>
        {title}
      </Ribbon>
      <ul className="divide-y divide-ds-line">{children}</ul>
    </Panel>
  );
}

interface EntryProps {
  /**
   * With null, the entry shows a dash instead of the name and has neither emblem nor tag. Its
   * buttons still work, because they use the id of the invitation or application, not that of the
   * alliance.
   */
  alliance: AllianceSummary | null;
  /**
   * Given for invitations only; without it the second line is left out.
   */
  details?: string;
  children: ReactNode;
}

/**
 * The `bdi` element keeps a right-to-left name from changing the order of the tag next to it.
 */
function Entry({ alliance, details, children }: EntryProps) {
  return (
    <li className="flex items-center gap-3 p-ds-row">
      {alliance && <AllianceEmblem alliance={alliance} className="h-11 w-10" />}
      <span className="wrap-anywhere min-w-0 flex-1">
        <span className="flex flex-wrap items-baseline gap-x-1.5">
          <bdi className="font-extrabold">{alliance?.name ?? "—"}</bdi>
          {alliance && <AllianceTag tag={alliance.tag} />}
        </span>
        {details && <span className="block text-ds-muted text-ds-xs">{details}</span>}
      </span>
      <span className="flex shrink-0 gap-2">{children}</span>
    </li>
  );
}
