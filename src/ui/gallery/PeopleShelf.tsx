/*
 * Shows how players look: portraits, frames, marks, name colours, banners and table seats. The
 * frames, colours and banners come from the lists in the appearance domain and the portraits from
 * builtInAvatars, so a new entry there appears here without an edit. PeopleShelf keeps no state;
 * it builds two sample players while rendering and passes them to the seats.
 */
import { AVATAR_FRAMES, NAME_COLORS, PROFILE_BANNERS } from "@/domain/appearance";
import { Avatar } from "@/ui/avatars/Avatar";
import { builtInAvatars } from "@/ui/avatars/builtInAvatars";
import { PlayerName } from "@/ui/avatars/PlayerName";
import { ProfileBanner } from "@/ui/avatars/ProfileBanner";
import { TableSeat } from "@/ui/avatars/TableSeat";
import { TableSeats } from "@/ui/avatars/TableSeats";
import { PageSection } from "@/ui/surfaces/PageSection";
import { useSay } from "./useSay";

export function PeopleShelf() {
  const say = useSay();
  // The name also serves as the sample text for the name colours, so those and the player's own
  // seat show the same word.
  const nora = { publicId: "tr4k9x", name: say("نگار", "Nora"), avatar: "owl-magenta", camp: 3 };
  const bot = { publicId: "bot", name: say("ربات", "Bot"), isBot: true };
  // Frames are paired with portraits by position: frame 0 gets portrait 0, and so on. If there are
  // more frames than portraits, the optional chaining passes undefined as the avatar instead of
  // throwing. The last two seats both have a null player, and the searching prop tells them apart.
  return (
    <>
      <PageSection title={say("چهره‌ها", "Portraits")}>
        <div className="flex flex-wrap gap-3">
          {builtInAvatars.map(({ id }) => (
            <Avatar key={id} avatar={id} className="size-14" />
          ))}
        </div>
        <div className="flex flex-wrap gap-4">
          {AVATAR_FRAMES.map((frame, index) => (
            <Avatar
              key={frame}
              avatar={builtInAvatars[index]?.id}
              appearance={{ frame }}
              className="size-16"
            />
          ))}
          <Avatar avatar="fox-coral" mark={{ camp: 4 }} className="size-16" />
          <Avatar avatar="lion-indigo" mark={{ summit: true }} className="size-16" />
        </div>
      </PageSection>
      <PageSection title={say("نام و پرچم", "Names and banners")}>
        <p className="flex flex-wrap gap-3 font-bold">
          {NAME_COLORS.map((nameColor) => (
            <PlayerName key={nameColor} appearance={{ nameColor }}>
              {nora.name}
            </PlayerName>
          ))}
        </p>
        {PROFILE_BANNERS.map((banner) => (
          <div key={banner} className="overflow-hidden rounded-ds-card">
            <ProfileBanner appearance={{ banner }} />
          </div>
        ))}
      </PageSection>
      <PageSection title={say("صندلی‌ها", "Seats")}>
        <TableSeats>
          <TableSeat mine player={nora} label={say("تو", "You")} />
          <TableSeat player={bot} label={say("حریف", "Opponent")} />
          <TableSeat player={null} label={say("خالی", "Free")} />
          <TableSeat searching player={null} label={say("در جست‌وجو", "Searching")} />
        </TableSeats>
      </PageSection>
    </>
  );
}
