/*
 * Shows the building blocks of a game lobby: the hero under four skies, bands, action tiles, game
 * icons, pickers and scene headings. The sample games are generated from the artwork table, so
 * icons and pickers use real entries of it. The only state is the selected game, shared by the row
 * and grid pickers so that a choice in one shows in the other. Numbers in the Persian texts go
 * through the number formatter, and clicks elsewhere end in the shared empty handler.
 */
import { useState } from "react";
import { useNumberFormat } from "@/i18n/useFormats";
import { type ArtworkKey, artworkSrc, artworkTable } from "@/ui/artwork/artworkTable";
import { Button } from "@/ui/buttons/Button";
import { Icon } from "@/ui/icons/Icon";
import { GameIcon } from "@/ui/lobby/GameIcon";
import { GameLobby } from "@/ui/lobby/GameLobby";
import { GamePicker } from "@/ui/lobby/GamePicker";
import { LobbyAction } from "@/ui/lobby/LobbyAction";
import { LobbyBand } from "@/ui/lobby/LobbyBand";
import { LobbyHero } from "@/ui/lobby/LobbyHero";
import { SceneHeading } from "@/ui/lobby/SceneHeading";
import { Badge } from "@/ui/surfaces/Badge";
import { ignore } from "./ButtonsShelf";
import { useSay } from "./useSay";

export function LobbyShelf() {
  const say = useSay();
  const { format } = useNumberFormat();
  // Ids count from 0, so "game-9" is the tenth game, titled number 10. It is found only while the
  // artwork table has at least ten entries. The type allows null for no selection.
  const [game, setGame] = useState<string | null>("game-9");
  // Uses the first twelve artwork keys in the table's own order, so reordering that table changes
  // which picture each id gets. For index 0 the id is "game-0" while the title says 1. Object.keys
  // is typed as returning strings, which is why the key is cast back before the lookup.
  const games = Object.keys(artworkTable)
    .slice(0, 12)
    .map((name, index) => ({
      id: `game-${index}`,
      title: say(`بازی ${format(index + 1)}`, `Game number ${index + 1}`),
      iconArtwork: artworkTable[name as ArtworkKey],
    }));
  // Used both in the four lobby titles and in the hero's title.
  const backgammon = say("تخته نرد", "Backgammon");
  // The index gives each sky its own case: night is urgent, dusk is loading, and dawn and day are
  // neither. Heading level 2 places these titles below the h1 that Gallery renders. The hero and
  // the last icon get a data URL with an empty body, so they are shown with no image data behind
  // them. Other variants come from leaving props out: the second band has no icon, figure or
  // scene, the last action has no onClick, and the second scene heading has no scene. The icon row
  // reads games[0] without a check, so the artwork table must not be empty.
  return (
    <>
      {(["night", "dawn", "day", "dusk"] as const).map((sky, index) => (
        <GameLobby
          key={sky}
          sky={sky}
          urgent={index === 0}
          loading={index === 3}
          artworkSrc={artworkTable.games}
          headingLevel={2}
          greeting={say("شب بخیر نگار", "Good evening, Nora")}
          eyebrow={say("نوبت توست", "Your turn")}
          title={`${backgammon} ${format(index + 1)}`}
          description={say("آرش منتظر حرکت توست.", "Arash is waiting for your move.")}
          action={
            <Button size="lg" block>
              {say("ادامه بازی", "Go on playing")}
            </Button>
          }
        />
      ))}
      <LobbyBand
        icon={<Icon name="mountain" size="lg" />}
        figure={format(12)}
        title={say("کوه دماوند", "Mount Damavand")}
        name={say("کوه دماوند", "Mount Damavand")}
        sceneSrc={artworkSrc("scene/mountain")}
        onClick={ignore}
      >
        {say("تا اردوگاه بعد ۲۴۰ متر", "240 m to the next camp")}
      </LobbyBand>
      <LobbyBand title={say("بدون تصویر", "Without a scene")} name="scene" onClick={ignore} />
      <LobbyHero
        artworkSrc="data:image/webp,"
        headingLevel={2}
        back={{ label: say("برگشت", "Back"), onClick: ignore }}
        eyebrow={say("بازی تاسی", "Dice game")}
        title={backgammon}
        subtitle={say("سی مهره، دو تاس، یک برنده", "Thirty pieces, two dice, one winner")}
        badges={<Badge tone="success">{say("آنلاین", "Online")}</Badge>}
        action={<Button block>{say("بازی سریع", "Quick game")}</Button>}
      />
      <div className="grid grid-cols-1 gap-3">
        <LobbyAction
          featured
          icon="dice"
          title={say("بازی سریع", "Quick game")}
          description={say("با حریفی هم‌سطح خودت", "With someone of your strength")}
          actionLabel={say("شروع", "Start")}
          onClick={ignore}
        />
        <div className="grid grid-cols-2 gap-3">
          <LobbyAction
            tone="special"
            icon="bot"
            title={say("با ربات", "With a bot")}
            actionLabel={say("تمرین", "Practise")}
            onClick={ignore}
          />
          <LobbyAction
            locked
            tone="info"
            icon="party"
            title={say("با دوستان", "With friends")}
            actionLabel={say("ورود", "Sign in")}
            onClick={ignore}
          />
        </div>
        <LobbyAction
          compact
          tone="reward"
          icon="friends"
          title={say("روی همین گوشی", "On this phone")}
          actionLabel={say("شروع", "Start")}
          onClick={ignore}
        />
        <LobbyAction icon="lock" title={say("بسته", "Closed")} actionLabel={say("شروع", "Start")} />
      </div>
      <div className="flex flex-wrap items-end gap-3">
        <GameIcon src={games[0]!.iconArtwork} className="size-8" />
        <GameIcon src={games[0]!.iconArtwork} className="size-14" />
        <GameIcon src={games[0]!.iconArtwork} />
        <GameIcon src="data:image/webp," className="size-32" />
      </div>
      <GamePicker games={games} value={game} onChange={setGame} label={say("بازی", "Game")} />
      <GamePicker
        layout="grid"
        games={games}
        value={game}
        onChange={setGame}
        label={say("همه بازی‌ها", "All games")}
      />
      <SceneHeading
        scene={artworkSrc("scene/ridge")}
        title={say("تالار افتخار", "Hall of honours")}
        eyebrow={say("فصل مهر", "Autumn season")}
        backLabel={say("برگشت", "Back")}
        onBack={ignore}
      />
      <SceneHeading
        title={say("رویدادها", "Events")}
        backLabel={say("برگشت", "Back")}
        onBack={ignore}
      />
    </>
  );
}
