/*
 * Turns a join state into a button: its colour, icon, text and whether it can be pressed. A press
 * hands the request to the caller's `onRun`, which is also where `busy` comes from.
 */
import type { Alliance } from "@/domain/alliances";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import type { Tone } from "@/ui/foundations/tones";
import { Icon, type IconName } from "@/ui/icons/Icon";
import { allianceApi } from "./allianceApi";
import type { AllianceJoinState } from "./roles";
import type { AllianceRun } from "./useAllianceRun";

/**
 * The `Record` type requires an entry for each join state, so a new state without a look fails
 * type checking.
 */
const LOOKS: Record<AllianceJoinState, { tone: Tone; icon: IconName }> = {
  join: { tone: "success", icon: "signIn" },
  apply: { tone: "primary", icon: "mailQuestion" },
  requested: { tone: "neutral", icon: "timer" },
  invite_only: { tone: "neutral", icon: "lock" },
  full: { tone: "neutral", icon: "friends" },
  member: { tone: "special", icon: "check" },
  elsewhere: { tone: "neutral", icon: "lock" },
};

interface JoinCtaProps {
  alliance: Pick<Alliance, "id" | "name">;
  cta: AllianceJoinState;
  busy: AllianceRun["busy"];
  onRun: AllianceRun["run"];
  /** Full width, with a picture. */
  block?: boolean;
}

/** Joins an alliance or applies to it. If the player can't, it gives the reason. */
export function JoinCta({ alliance, cta, busy, onRun, block = false }: JoinCtaProps) {
  const { t } = useTranslation();
  const { tone, icon } = LOOKS[cta];
  // In the other states the button is disabled and its text is the explanation.
  const isActionable = cta === "join" || cta === "apply";
  // Contains the id so that buttons sharing one `busy` can be told apart: with "join:a1", only the
  // button of a1 shows progress, while the others are just disabled.
  const key = `join:${alliance.id}` as const;
  return (
    <Button
      block={block}
      size={block ? "md" : "sm"}
      variant={cta === "apply" && !block ? "info" : tone}
      icon={block && <Icon name={icon} size="sm" />}
      title={block ? undefined : alliance.name}
      busy={busy === key}
      disabled={!isActionable || busy !== null}
      onClick={() =>
        void onRun(
          key,
          () => allianceApi.join(alliance.id),
          cta === "apply" ? { success: "alliance.done.applied" } : {},
        )
      }
    >
      {t(`alliance.cta.${cta}`)}
    </Button>
  );
}
