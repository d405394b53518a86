/*
 * Shows what a party has to do next as at most one button and a line of text. The party and the
 * seat counts of its game give a step, and `dockPlan` turns that step and the player's own
 * situation into an action, a note and a blocked flag. The action selects one entry from a table
 * of buttons, whose handlers navigate, open something through the parent or send a request through
 * `actions`. An error from such a request takes the place of the note.
 */
import type { GameProfile } from "@/catalog/online/gameProfile";
import { useGameNames } from "@/catalog/online/useGames";
import { paths } from "@/catalog/paths";
import { playerCountText } from "@/catalog/playerCountText";
import { isolateText } from "@/core/format";
import { useLanguage, useListFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { Button, type ButtonProps } from "@/ui/buttons/Button";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { Icon, type IconName } from "@/ui/icons/Icon";
import { type DockAction, dockPlan } from "./dockPlan";
import { type PartyStep, partyNextStep, partyRole } from "./nextStep";
import type { Party } from "./party";
import { partyApi } from "./partyApi";
import type { PartyActions } from "./usePartyActions";

interface PartyDockProps {
  party: Party;
  /**
   * Null if the player isn't known; the dock then treats them as not seated.
   */
  me: string | null;
  game: GameProfile | undefined;
  actions: PartyActions;
  onPickGame: () => void;
  onInvite: () => void;
}

/**
 * What differs between the actions. Without `busy` the button shows no progress, which suits
 * actions that send no request.
 */
interface DockButton {
  label: string;
  icon?: IconName;
  variant: ButtonProps["variant"];
  busy?: boolean;
  press: () => void;
}

/** The party's next step, with its button. */
export function PartyDock({ party, me, game, actions, ...on }: PartyDockProps) {
  const { t } = useTranslation();
  const language = useLanguage();
  const navigate = useAppNavigate();
  const names = useListFormat({ type: "conjunction", style: "short" });
  const { requireReady, notReady, participants, gameId, matchId, version } = party;
  const step = partyNextStep(party, game?.roomSeatCounts ?? null);
  // `notReady` alone can't tell whether a player is ready, because someone who doesn't take part
  // isn't in it either. That is why `ready` below also needs a seat.
  const seated = me !== null && participants.includes(me);
  // Watching needs both a running match and a game that is known to support spectators. While the
  // game is still undefined, it isn't offered.
  const plan = dockPlan(step, {
    role: partyRole(party, me),
    seated,
    ready: seated && !notReady.includes(me),
    canWatch: matchId !== null && game?.presentation.supportsSpectators === true,
    requireReady,
  });

  // The name may be missing, and the texts that use it then get an empty one.
  const title = useGameNames()(gameId) ?? "";
  // Returns a handler instead of sending at once. Both directions run under the name "ready", so
  // they share their busy state.
  const sayReady = (ready: boolean) => () =>
    void actions.run("ready", () => partyApi.setReady(ready));
  // The whole table is built on each render, even for actions that don't apply. The `!` on
  // `gameId` and `matchId` is therefore inside the handlers, where it is evaluated on a press and
  // not while the party has no game or match.
  const buttons: Record<DockAction, DockButton> = {
    return: {
      label: t("party.dock.returnToMatch"),
      icon: "play",
      variant: "primary",
      press: () => navigate(paths.game.resume(gameId!)),
    },
    watch: {
      label: t("party.dock.watch"),
      icon: "eye",
      variant: "neutral",
      press: () => navigate(paths.watch(matchId!)),
    },
    start: {
      label: t("party.dock.start", { game: title }),
      icon: "play",
      variant: "primary",
      busy: actions.isBusy("start"),
      // Sends the version of the party that this render shows, so the request says which state the
      // player saw.
      press: () => void actions.run("start", () => partyApi.start(version)),
    },
    pickGame: {
      label: t("party.dock.pickGame"),
      icon: "games",
      variant: "primary",
      press: on.onPickGame,
    },
    invite: {
      label: t("party.invite.row"),
      icon: "addFriend",
      variant: "special",
      press: on.onInvite,
    },
    ready: {
      label: t("party.dock.ready"),
      icon: "check",
      variant: "primary",
      busy: actions.isBusy("ready"),
      press: sayReady(true),
    },
    unready: {
      label: t("party.dock.unready"),
      variant: "ghost",
      busy: actions.isBusy("ready"),
      press: sayReady(false),
    },
  };
  // Without an action there is no button, and the note stands alone.
  const button = plan.action && buttons[plan.action];
  const note =
    plan.note && t(plan.note, { game: title, ...noteValues(step), counts: countsText(step) });
  // The paragraph for errors and notes stays in the page even when it is empty. Screen readers
  // announce changes of a status region more reliably if it already exists.
  const error = actions.dockError && t(actions.dockError);

  function noteValues(next: PartyStep): Record<string, unknown> {
    if (next.kind === "needMore") return { n: next.min };
    if (next.kind === "quick") return { n: next.seats };
    // Names are isolated one by one before they are joined, so that a name in another writing
    // direction doesn't disturb the order of the list.
    return "names" in next ? { names: names.format(next.names.map(isolateText)) } : {};
  }

  function countsText(next: PartyStep): string {
    // Only this kind of step has counts to show, and the text also needs the capacity from the
    // loaded game.
    if (next.kind !== "seatCount" || !game) return "";
    return playerCountText(game.capacity, next.counts, language, t);
  }

  return (
    <div className="party-dock" data-acts={button ? true : undefined}>
      {button && (
        <Button
          block
          variant={button.variant}
          icon={button.icon && <Icon name={button.icon} size="sm" />}
          busy={button.busy ?? false}
          disabled={plan.blocked || actions.busy !== null}
          onClick={button.press}
        >
          {button.label}
        </Button>
      )}
      <p
        role="status"
        className={joinClasses(
          "party-dock-note text-balance text-center text-ds-xs",
          error ? "font-extrabold text-ds-danger" : "text-ds-muted",
        )}
      >
        {error || note}
      </p>
    </div>
  );
}
