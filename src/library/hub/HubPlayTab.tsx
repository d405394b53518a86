/*
 * Shows a game's modes as cards and turns a press on one into an immediate start, a login request
 * or a sheet with options. The grouping and the recommended mode come from hubModesOf, and each
 * card reports back through select. Two states drive the sheets: one names the open sheet, the
 * other the mounted one. Seat counts are kept here rather than in the sheets, so a choice survives
 * closing a sheet or opening another. A game whose status is "coming" gets a plain notice instead.
 */
import { Suspense, useState } from "react";
import type { GameMode } from "@/catalog/games";
import type { GameProfile } from "@/catalog/online/gameProfile";
import { paths } from "@/catalog/paths";
import { playerCountText } from "@/catalog/playerCountText";
import { latePart } from "@/core/defer/latePart";
import { lazyWithPreload } from "@/core/defer/lazyLoad";
import { withTexts } from "@/i18n/texts";
import { useLanguage } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { takesBotLevel } from "@/match/setup/botLevel";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { Button } from "@/ui/buttons/Button";
import { EmptyState } from "@/ui/surfaces/EmptyState";
import { DEVICE_MODES, hubModesOf } from "./hubModes";
import { ModeCard } from "./ModeCard";
import { ModeDivider, ModeHeading } from "./ModeHeading";
import { SetupSheet } from "./SetupSheet";
import type { StartOptions } from "./startOptions";

/**
 * The export name is passed because HubStanding is a named export; RoomSheet below is a default
 * export and needs none.
 */
const HubStanding = latePart(
  withTexts(() => import("./HubStanding"), "leaderboard", "damavand"),
  "HubStanding",
);
const RoomSheet = lazyWithPreload(withTexts(() => import("./RoomSheet"), "friends"));

export interface HubPlayTabProps {
  profile: GameProfile;
  title: string;
  signedIn: boolean;
  /** There is an unfinished online match of this game. */
  playing: boolean;
  startsWithBots: boolean;
  onStart: (mode: GameMode, options?: StartOptions) => void;
  /** Signs the player in first, then starts. */
  onRequireLogin: (mode: GameMode, options?: StartOptions) => void;
  /** Called with a friend's code. */
  onJoinRoom: (code: string) => void;
  /**
   * Gives the empty state of a game without modes its button. If it is absent, that state has only
   * text.
   */
  onHowTo?: () => void;
  onRanking: () => void;
}

type DeviceTable = "bot" | "local";
/**
 * Each name is also a key of the seats state, so the mounted sheet's name finds its seat count
 * directly.
 */
type SheetName = DeviceTable | "room";

/** The ways to play a game, with the sheets for their options. */
export function HubPlayTab(props: HubPlayTabProps) {
  const { profile, title, signedIn, playing, startsWithBots, onStart, onRequireLogin } = props;
  const { id, availability, capacity, modes } = profile;
  const { t } = useTranslation();
  const language = useLanguage();
  const { available, ranked } = availability;

  // A request for bots is dropped if the game is closed or has no bot mode. The result is only the
  // initial state, so the sheet stays open when the prop later turns false, as it does with
  // useHubAddress after the first render.
  const canSetUpBots = startsWithBots && available && modes.includes("bot");
  const [sheet, setSheet] = useState<SheetName | null>(canSetUpBots ? "bot" : null);
  /** The sheet that is mounted. It stays during the exit animation. */
  const [shown, setShown] = useState(sheet);
  // Bots and rooms start at the first listed count, a shared device at the last. With
  // localSeatCounts of [2, 3, 4] the local table starts at 4. An empty list falls back to the
  // smallest capacity.
  const [seats, setSeats] = useState({
    bot: profile.botSeatCounts[0] ?? capacity.min,
    local: profile.localSeatCounts.at(-1) ?? capacity.min,
    room: profile.roomSeatCounts[0] ?? capacity.min,
  });
  // Both states must be set here. Closing resets only the open one, so the mounted sheet then gets
  // open={false} instead of vanishing.
  const openSheet = (name: SheetName) => {
    setShown(name);
    setSheet(name);
  };

  // The order of the checks matters. A room opens its sheet before the login check, because a
  // guest is asked to sign in only on creating the room. A guest's quick match goes to login at
  // once. What remains besides bot and local tables starts without options.
  const select = (mode: GameMode) => {
    if (!available) return;
    if (mode === "room") return openSheet("room");
    if (!signedIn && mode === "quick") return onRequireLogin(mode);
    if (mode !== "bot" && mode !== "local") return onStart(mode);
    // A sheet opens only if it has something to ask. With botSeatCounts of [2] and no level to
    // choose, the game starts directly with { seats: 2 }.
    const hasChoice = seatCountsOf(profile, mode).length > 1 || asksLevel(id, mode);
    if (hasChoice) openSheet(mode);
    else onStart(mode, { seats: seats[mode] });
  };

  const groups = hubModesOf(profile, { signedIn, playing });
  // Shared by all groups, so the recommended card is found by comparing modes, not by its
  // position. For guests, modes outside DEVICE_MODES are locked.
  const cards = (list: readonly GameMode[]) => (
    <div className="ds-hub__modes">
      {list.map((mode) => (
        <ModeCard
          key={mode}
          mode={mode}
          hub={{ signedIn, access: DEVICE_MODES.includes(mode) ? "offline" : "online" }}
          localPlayers={
            mode === "local"
              ? playerCountText(capacity, profile.localSeatCounts, language, t, "local")
              : undefined
          }
          botSetup={
            asksLevel(id, mode)
              ? profile.botSeatCounts.length > 1
                ? "chooseBotsAndLevel"
                : "chooseLevel"
              : undefined
          }
          ranked={ranked}
          primary={mode === groups.primary}
          locked={!signedIn && !DEVICE_MODES.includes(mode)}
          disabled={!available}
          onSelect={() => select(mode)}
        />
      ))}
    </div>
  );

  // This return must stay below the hooks above, so that their order is the same if the status
  // changes between renders.
  if (availability.status === "coming") return <ComingSoon />;

  // For members this also holds bot, solo and local, because hubModesOf then leaves the device
  // group empty and puts them in the casual one.
  const online = [...groups.ranked, ...groups.casual];
  // A text only if the profile has a ranking but ranked matches are not on offer. Otherwise it is
  // false, which ModeHeading treats as no hint.
  const unranked = profile.ranking !== null && !ranked && t("hub.modesHintUnranked");
  return (
    <>
      {groups.device.length > 0 && (
        <section className="ds-hub__group">
          <ModeHeading requirement={t("hub.guest.deviceModes")}>
            {t("hub.access.offline")}
          </ModeHeading>
          {cards(groups.device)}
        </section>
      )}
      {online.length > 0 && !signedIn && (
        <section className="ds-hub__group">
          <ModeHeading requirement={t("hub.guest.accountModes")} hint={unranked}>
            {t("hub.access.online")}
          </ModeHeading>
          {cards(online)}
        </section>
      )}
      {online.length > 0 && signedIn && (
        <section className="ds-hub__group">
          {(groups.ranked.length === 0 || playing) && (
            <ModeHeading hint={unranked}>
              {t(playing ? "hub.newGameTitle" : "hub.modesTitle")}
            </ModeHeading>
          )}
          {groups.ranked.length > 0 && (
            <>
              <HubStanding gameId={id} onOpenRanking={props.onRanking} />
              {cards(groups.ranked)}
            </>
          )}
          {groups.casual.length > 0 && (
            <>
              <ModeDivider hint={t("hub.casualHint")}>{t("hub.casualTitle")}</ModeDivider>
              {cards(groups.casual)}
            </>
          )}
        </section>
      )}
      {modes.length === 0 && (
        <EmptyState
          icon="games"
          title={t("hub.noModes")}
          action={
            props.onHowTo && (
              <Button variant="neutral" onClick={props.onHowTo}>
                {t("hub.tabs.howto")}
              </Button>
            )
          }
        >
          {t("hub.noModesHint")}
        </EmptyState>
      )}
      <Suspense>
        {(shown === "bot" || shown === "local") && (
          <SetupSheet
            key={shown}
            open={sheet === shown}
            gameId={id}
            mode={shown}
            seatCounts={seatCountsOf(profile, shown)}
            seats={seats[shown]}
            onSeatsChange={(count) => setSeats({ ...seats, [shown]: count })}
            onClose={() => setSheet(null)}
            onStart={(options) => onStart(shown, options)}
          />
        )}
        {shown === "room" && (
          <RoomSheet
            open={sheet === "room"}
            game={profile}
            title={title}
            seats={seats.room}
            onSeatsChange={(room) => setSeats({ ...seats, room })}
            onClose={() => setSheet(null)}
            onJoin={props.onJoinRoom}
            onCreate={() => {
              // Seats are sent only if there was a choice. With one possible count, options are
              // undefined and the receiver decides. The login path gets the same options, so a
              // guest's choice is passed on too.
              const options = profile.roomSeatCounts.length > 1 ? { seats: seats.room } : undefined;
              (signedIn ? onStart : onRequireLogin)("room", options);
            }}
          />
        )}
      </Suspense>
    </>
  );
}

/** For games that can't be played yet. */
function ComingSoon() {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  return (
    <EmptyState
      icon="games"
      title={t("hub.unavailable.coming")}
      action={<Button onClick={() => navigate(paths.games)}>{t("notFound.browse")}</Button>}
    />
  );
}

function seatCountsOf(profile: GameProfile, mode: DeviceTable): readonly number[] {
  return mode === "bot" ? profile.botSeatCounts : profile.localSeatCounts;
}

/**
 * Used for the card's text as well as for the decision to open the sheet, so a card that announces
 * a level leads to a sheet that asks for it.
 */
function asksLevel(gameId: string, mode: GameMode): boolean {
  return mode === "bot" && takesBotLevel(gameId);
}
