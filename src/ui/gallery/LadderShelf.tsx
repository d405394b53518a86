/*
 * Shows the mountain ladder and the rank ladder with constant data: climbs in progress and
 * finished, badges, a podium and a ranking list. One set of sample players, made from the built-in
 * avatars, supplies the markers, the podium and the rows, so their order in that array is also
 * their rank. Heights are whole centimetres throughout. The shelf has no state, and its handlers
 * do nothing.
 */
import type { PlayerCard } from "@/domain/people";
import type { Ascent, Ladder } from "@/domain/standing";
import { RANK_TIERS } from "@/domain/vocabulary";
import { artworkTable } from "@/ui/artwork/artworkTable";
import { Avatar } from "@/ui/avatars/Avatar";
import { builtInAvatars } from "@/ui/avatars/builtInAvatars";
import { Button } from "@/ui/buttons/Button";
import { AscentProgress } from "@/ui/ladder/AscentProgress";
import { BreathMeter } from "@/ui/ladder/BreathMeter";
import { CampBadge } from "@/ui/ladder/CampBadge";
import { ClimbAnimation } from "@/ui/ladder/ClimbAnimation";
import { HonorBadge } from "@/ui/ladder/HonorBadge";
import { MountainPicture } from "@/ui/ladder/MountainPicture";
import { MountainTrail } from "@/ui/ladder/MountainTrail";
import { Podium } from "@/ui/ladder/Podium";
import { RankHero } from "@/ui/ladder/RankHero";
import { RankProgress } from "@/ui/ladder/RankProgress";
import { RankRow } from "@/ui/ladder/RankRow";
import { RankShowcase } from "@/ui/ladder/RankShowcase";
import { SeasonAscentCard } from "@/ui/ladder/SeasonAscentCard";
import { TierBadge } from "@/ui/ladder/TierBadge";
import { PageSection } from "@/ui/surfaces/PageSection";
import { useSay } from "./useSay";

/**
 * Camps stand every 100,000 cm, that is every kilometre, up to 5,000 m, with the summit at 5,610
 * m. The list ascends.
 */
const MOUNTAIN = { campsCm: [100_000, 200_000, 300_000, 400_000, 500_000], summitCm: 561_000 };

/**
 * Still below the first camp: 61,250 cm of the 100,000 between floorCm and nextCm, or 61.25 % of
 * this stretch.
 */
const climbing: Ascent = {
  altitudeCm: 61_250,
  floorCm: 0,
  nextCm: 100_000,
  camp: 0,
  summit: false,
  arrowCm: 0,
  place: 12,
  results: 9,
};
/**
 * Reuses the climber above and moves it to the top. Its altitude repeats MOUNTAIN's summitCm by
 * hand, so the two must be changed together, and camp 5 is the last of the five camps. The arrow
 * distance of 12,345 cm is 123.45 m.
 */
const arrived = { ...climbing, altitudeCm: 561_000, camp: 5, summit: true, arrowCm: 12_345 };

/**
 * The points lie between tierFloor and next.at: 1164 is 64 of the 150 points from 1100 to 1250,
 * with 86 to go. The shelf also shows it with next set to null, and as provisional with 1 of the 3
 * required matches played.
 */
const ladder: Ladder = {
  tier: "gold",
  provisional: false,
  points: 1164,
  tierFloor: 1100,
  next: { tier: "diamond", at: 1250 },
  matches: 24,
  requiredMatches: 3,
};

const open = () => {};

export function LadderShelf() {
  const say = useSay();
  // Mixes long and short names, one of them in Latin letters in both languages.
  const names = [
    say("مهتاب و گربه بازیگوشش پنبه", "Mahtab and her playful cat"),
    say("سامان", "Sam"),
    "Dorna",
    say("عمو کاوه", "Uncle K."),
  ];
  // Takes up to nine avatars. Names repeat after four and camps after six, so index 4 gets the
  // first name again and index 6 is back at camp 0. The avatar id doubles as publicId, which keeps
  // the React keys distinct although names recur. At least two players must come out, since the
  // first and second are read without a check.
  const players = builtInAvatars.slice(0, 9).map(
    ({ id }, index): PlayerCard => ({
      publicId: id,
      name: names[index % names.length]!,
      avatar: id,
      camp: index % 6,
    }),
  );
  // Fills whatever box it is put in, so one function serves the markers, the trail, the animations
  // and the podium.
  const face = ({ avatar }: PlayerCard) => <Avatar avatar={avatar} className="size-full" />;
  // Markers drop 21,000 cm per player from the summit, so index 4, the current one, stands at
  // 477,000. The three animations cover a climb below the first camp, one that passes the camp at
  // 200,000, and a descent from 320,000 to 309,000 that stays above the third camp; the start
  // height is the key and must differ between them. In the list, medals alternate starting with
  // the illustrated one, and the gap text appears from rank 5, because index > 3 gives false
  // before that and React draws nothing for false.
  return (
    <>
      <RankHero
        title={say("رتبه‌بندی", "Rankings")}
        artworkSrc={artworkTable.rankingTrophy}
        action={
          <Button variant="ghost" size="sm">
            {say("راهنما", "Guide")}
          </Button>
        }
      />
      <MountainPicture
        mountain={MOUNTAIN}
        label={say("کوه", "Mountain")}
        markers={players.map((player, index) => ({
          key: player.publicId,
          altitudeCm: 561_000 - index * 21_000,
          figure: face(player),
          current: index === 4,
        }))}
      />
      <div className="flex items-center gap-3">
        <MountainTrail mountain={MOUNTAIN} altitudeCm={320_000} figure={face(players[0]!)} />
        <AscentProgress ascent={climbing} className="flex-1" />
      </div>
      <AscentProgress ascent={arrived} />
      {[
        [61_000, 76_000],
        [190_000, 205_000],
        [320_000, 309_000],
      ].map(([before, after]) => (
        <ClimbAnimation
          key={before}
          mountain={MOUNTAIN}
          beforeCm={before!}
          afterCm={after!}
          figure={face(players[1]!)}
          label={say("صعود", "Climb")}
        />
      ))}
      <BreathMeter value={0.6} />
      <SeasonAscentCard ascent={climbing} onOpen={open} />
      <SeasonAscentCard ascent={arrived} onOpen={open} />
      <SeasonAscentCard ascent={{ ...climbing, place: null }} />
      <div className="flex flex-wrap gap-2">
        {[0, 1, 2, 3, 4, 5].map((camp) => (
          <CampBadge key={camp} camp={camp} />
        ))}
        <CampBadge camp={5} summit />
        <HonorBadge honor="arash" />
        <HonorBadge honor="archer" />
        <HonorBadge honor="summiteer" />
        {[...RANK_TIERS, null].map((tier) => (
          <TierBadge key={tier} tier={tier} />
        ))}
      </div>
      <PageSection title={say("رتبه", "Rank")}>
        <RankProgress ladder={ladder} />
        <RankProgress ladder={{ ...ladder, next: null }} />
        <RankProgress ladder={{ ...ladder, provisional: true, matches: 1 }} />
        <RankShowcase
          tier="gold"
          game={{ title: say("شطرنج", "Chess"), iconArtwork: "" }}
          points={1164}
          place={4}
          onOpen={open}
        />
      </PageSection>
      <PageSection title={say("جدول", "Board")}>
        <Podium
          label={say("سه بازیکن برتر", "Top three")}
          places={players.slice(0, 3).map((player, index) => ({
            key: player.publicId,
            rank: (index + 1) as 1 | 2 | 3,
            figure: face(player),
            player,
            value: say("۱٬۳۷۵", "1,375"),
            unit: say("رتبه", "Rank"),
            caption: say("الماس", "Diamond"),
            current: index === 1,
            onOpen: open,
          }))}
        />
        {players.map((player, index) => (
          <RankRow
            key={player.publicId}
            player={player}
            rank={index + 1}
            medal={index % 2 ? "numbered" : "illustrated"}
            record={say("کمپ ۳", "Camp 3")}
            value={say("۳٬۸۳۸", "3,838")}
            unit={say("متر", "metres")}
            comparison={
              index > 3 && (
                <span className="ds-rank-row__gap">
                  {say("۱۲۳٫۴۵ متر عقب‌تر", "123.45 m behind")}
                </span>
              )
            }
            friend={index === 2}
            current={index === 4}
            onOpen={open}
          />
        ))}
      </PageSection>
    </>
  );
}
