/*
 * Renders a whole game table from fixed data, without a running game. The scene found by name
 * supplies the seats, turns, clock and result; `presentationOf` turns it into the adapter that
 * `GameShell` reads, and an empty square stands where a board would be. Two local flags add the
 * interaction: `ended` supplies a result where the scene has none, and `settings` opens the
 * settings sheet. The adapter is rebuilt on each render, so a change of `ended` reaches the shell
 * at once.
 */
import { useState } from "react";
import { systemClock } from "@/core/clock";
import { DEVICE_PROFILES } from "@/device/profiles";
import type { TablePresentation } from "@/runtime/contract";
import type { GameState } from "@/runtime/rules/state";
import { seatColors, seatDarkColors } from "@/runtime/tokens";
import { Button } from "@/ui/buttons/Button";
import { GameStage } from "@/ui/hud/GameStage";
import { GameTopbar } from "@/ui/hud/GameTopbar";
import { TablePage } from "@/ui/hud/TablePage";
import { Icon } from "@/ui/icons/Icon";
import { GameShell } from "../GameShell";
import { MatchSettingsSheet } from "../MatchSettingsSheet";
import { SCENES, type Scene } from "./scenes";

/**
 * Indexed by seat with a non-null assertion, so a scene with more than four seats would pass
 * undefined as a name.
 */
const NAMES = ["نگار", "ربات ۱", "آرمان کریم‌زادهٔ تهرانی", "سارا"];
/**
 * Stays the same in each scene: the adapter below answers from the scene and ignores this state.
 */
const STATE = { players: [1, 2], turn: 1, phase: "playing" } as GameState;
const MARKS = [
  {
    kind: "vector",
    viewBox: "0 0 10 10",
    paths: ["M1 3 3 1l2 2 2-2 2 2-2 2 2 2-2 2-2-2-2 2-2-2 2-2Z"],
  },
  { kind: "disc" },
] as const;

/** A table with a painted board, in one of the states from `SCENES`. */
export function FixtureTable({ scene: name }: { scene: string }) {
  // A name without a scene falls back to `mine`, as when the address has no hash.
  const scene = SCENES[name] ?? SCENES.mine!;
  const [ended, setEnded] = useState(false);
  const [settings, setSettings] = useState(false);
  const count = scene.seats ?? 2;
  // Null must get through as a viewer without a seat, so `??` won't do here: it would turn null
  // into player 1.
  const me = scene.me === undefined ? 1 : scene.me;
  const profile = DEVICE_PROFILES.tictactoe!;
  const turnModel = { ...profile.turnModel, independentSeats: scene.race === true };
  // The scene's own outcome comes first, so resetting `ended` can't clear it. Elsewhere, going
  // back or surrendering ends the game with player 1 ahead of player 2.
  const outcome = scene.outcome ?? (ended ? { ranking: [1, 2] } : null);
  return (
    <TablePage>
      <GameStage fit flush>
        <GameTopbar
          title="دوز"
          subtitle="با ربات"
          backLabel="برگشت"
          onBack={() => setEnded(true)}
        />
        <GameShell
          profile={{ ...profile, turnModel }}
          adapter={presentationOf(scene, count, outcome)}
          state={STATE}
          roster={Array.from({ length: count }, (_, seat) => ({
            userId: seat + 1,
            seat,
            name: NAMES[seat]!,
            isBot: seat === 1 && scene.mode !== "ranked",
          }))}
          myUserId={me}
          anchorUserId={1}
          presence={{
            connection: scene.degraded ? "degraded" : "live",
            absentSeats: scene.absent ?? [],
          }}
          showPresence={scene.mode === "ranked"}
          deadline={scene.secondsLeft ? START + scene.secondsLeft * 1000 : null}
          turnSeconds={scene.secondsLeft ? 30 : 0}
          missedTurns={{ 1: scene.missed ?? 0 }}
          matchId="fixture"
          thinkingPlayers={scene.thinking ? [2, 4] : []}
          onHelp={() => setSettings(true)}
          onSurrender={() => setEnded(true)}
          onLeave={() => setEnded(false)}
          onChangeGame={() => {}}
          leaving="ends"
          result={{
            mode: scene.mode ?? "bot",
            next: (
              <Button size="lg" block icon={<Icon name="replay" />} onClick={() => setEnded(false)}>
                دوباره بازی کن
              </Button>
            ),
          }}
        >
          <PaintedBoard />
        </GameShell>
      </GameStage>
      <MatchSettingsSheet open={settings} botChatter onClose={() => setSettings(false)} />
    </TablePage>
  );
}

/**
 * Read once when the module loads, so that the deadline stays put across renders. With
 * `secondsLeft: 4` it is 4000 ms after loading.
 */
const START = systemClock.now();

function presentationOf(
  scene: Scene,
  count: number,
  outcome: ReturnType<TablePresentation["outcome"]>,
): TablePresentation {
  return {
    seatColors: seatColors(),
    seatDark: seatDarkColors(),
    board: { width: 400, height: 400 },
    seating: scene.seating,
    // Player ids are one higher than seats, as in the roster. Teams alternate by seat: seats 0 and
    // 2 (players 1 and 3) form team "0", seats 1 and 3 team "1". `scene.seat` is spread last, so
    // it overrides these fields in each seat.
    seats: () =>
      Array.from({ length: count }, (_, seat) => ({
        seat,
        playerId: seat + 1,
        mark: count === 2 ? MARKS[seat] : undefined,
        team: scene.teams
          ? { id: `${seat % 2}`, label: seat % 2 ? "تیم آبی" : "تیم سرخ" }
          : undefined,
        ...scene.seat,
      })),
    // A finished game has no active seats; otherwise seat 0 has the turn unless the scene says
    // more.
    activeSeats: () => (outcome ? [] : (scene.turns ?? [0])),
    status: () => scene.status ?? null,
    outcome: () => outcome,
    guidance: () => ({
      id: "centre",
      retry: true,
      short: "خانهٔ وسط بیشترین راه را باز می‌کند",
      detail: "از خانهٔ وسط چهار ردیف می‌گذرد؛ از گوشه سه تا و از کناره فقط دو تا.",
    }),
  };
}

/**
 * The outer element is a size container, which makes `cqw` and `cqh` measure the space that the
 * shell leaves. In 500 by 300 pixels the square is 300 wide.
 */
function PaintedBoard() {
  return (
    <div className="grid h-full place-items-center" style={{ containerType: "size" }}>
      <div
        className="rounded-ds-panel bg-ds-raised"
        style={{ width: "min(100cqw, 100cqh)", aspectRatio: 1 }}
      />
    </div>
  );
}
