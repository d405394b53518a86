/*
 * Draws one mode as a pressable card. The mode and the ranked flag are first reduced to a kind,
 * which selects picture, tone, title and description. The small key functions choose texts from
 * the props, and the flags decide how prominent the card is. It also works without hub data, and
 * then shows neither the access label nor a recommendation.
 */
import "./hub.css";
import type { GameMode } from "@/catalog/games";
import { useTranslation } from "@/i18n/useTranslation";
import type { Tone } from "@/ui/foundations/tones";
import { Icon } from "@/ui/icons/Icon";
import { LobbyAction } from "@/ui/lobby/LobbyAction";
import { Illustration } from "@/ui/surfaces/Illustration";
import { MODE_ART, type ModeKind } from "./modeArt";

export interface ModeCardProps {
  mode: GameMode;
  /** Set on a game's page. */
  hub?: { signedIn: boolean; access: "offline" | "online" };
  /** Number of players who can share the device. */
  localPlayers?: string;
  /** What has to be chosen before playing against bots. */
  botSetup?: "chooseLevel" | "chooseBotsAndLevel";
  ranked?: boolean;
  /** Requires an account. */
  locked?: boolean;
  disabled?: boolean;
  /**
   * Defaults to true, so a card used without it is full size and can be featured.
   */
  primary?: boolean;
  onSelect: () => void;
}

const TONES: Readonly<Record<ModeKind, Tone>> = {
  ranked: "reward",
  quick: "reward",
  bot: "primary",
  room: "special",
  local: "info",
  solo: "special",
};

export function ModeCard(props: ModeCardProps) {
  const { mode, hub, ranked = false, locked = false, disabled = false, primary = true } = props;
  const { t } = useTranslation();
  // The ranked flag describes the game, not the card: HubPlayTab passes it to each mode. Only a
  // quick match may turn into "ranked"; a bot card keeps its own kind.
  const kind = mode === "quick" && ranked ? "ranked" : mode;
  const { artwork, icon } = MODE_ART[kind];
  // A locked card is not featured but keeps its full size if it is primary. A disabled one is also
  // compact.
  const featured = primary && !disabled && !locked;
  const pick = featured ? pickKey(props) : null;
  const title = t(titleKey(kind, hub !== undefined));
  return (
    <LobbyAction
      className="ds-mode-card"
      icon={<Illustration name={artwork} icon={icon} size="fill" />}
      illustrated
      tone={TONES[kind]}
      title={title}
      styledTitle={kind === "ranked" ? <FirstWordStrong text={title} /> : undefined}
      description={
        <>
          {hub?.signedIn && mode !== "quick" && <b>{t(`hub.access.${hub.access}`)} </b>}
          <Description {...props} kind={kind} />
        </>
      }
      meta={
        pick && (
          <span className="inline-flex items-center gap-1 font-bold text-ds-gold">
            <Icon name="sparkles" size="sm" />
            {t(pick)}
          </span>
        )
      }
      actionLabel={t(actionKey(props))}
      featured={featured}
      compact={!primary || disabled}
      locked={locked}
      disabled={disabled}
      onClick={props.onSelect}
    />
  );
}

function FirstWordStrong({ text }: { text: string }) {
  // "Play ranked match" becomes a heavy "Play" and a lighter "ranked match". A title of one word
  // leaves the second part empty.
  const [first, ...rest] = text.split(" ");
  return (
    <>
      <b className="font-black">{first}</b> <span className="font-medium">{rest.join(" ")}</span>
    </>
  );
}

/**
 * Without a player count or a bot setup, local and bot cards fall back to their ordinary subtitle.
 */
function Description({ kind, localPlayers, botSetup }: ModeCardProps & { kind: ModeKind }) {
  const { t } = useTranslation();
  if (kind === "local" && localPlayers) {
    return t("modes.local.withPlayers", { players: localPlayers });
  }
  return t(kind === "bot" && botSetup ? `modes.bot.${botSetup}` : `modes.${kind}.subtitle`);
}

function titleKey(kind: ModeKind, inHub: boolean): string {
  if (kind === "ranked") return "hub.startRanked";
  if (kind === "quick") return "hub.startOnline";
  return kind === "bot" && inHub ? "hub.playBot" : `modes.${kind}.title`;
}

/**
 * Tests the mode rather than the kind, so ranked quick matches get the label too. Guests are
 * pointed to bots, which need no account.
 */
function pickKey({ mode, hub }: ModeCardProps): string | null {
  if (hub?.signedIn && mode === "quick") return "hub.onlinePick";
  return hub && !hub.signedIn && mode === "bot" ? "hub.starterPick" : null;
}

/**
 * A locked room has its own label because pressing it on the game's page opens the room sheet, not
 * the login.
 */
function actionKey({ mode, locked }: ModeCardProps): string {
  if (!locked) return "hub.startMode";
  return mode === "room" ? "hub.roomAction" : "hub.rowSignIn";
}
