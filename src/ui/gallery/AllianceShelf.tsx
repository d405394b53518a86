/*
 * Renders the alliance components together with fixed sample data, so that their variants can be
 * compared on one page. Two pieces of state drive it: the flag edited in the builder and the join
 * policy chosen in the picker. Both go into one sample alliance on each render, so an edit at the
 * bottom shows at once in the full-size header and the directory rows above. Nothing is loaded or
 * saved.
 */
import { useState } from "react";
import {
  ALLIANCE_ROLES,
  type Alliance,
  type AllianceFlagDesign,
  FLAG_COLORS,
  FLAG_PATTERNS,
  FLAG_SHAPES,
  FLAG_SYMBOLS,
  type JoinPolicy,
} from "@/domain/alliances";
import { AllianceBenefit } from "@/ui/alliances/AllianceBenefit";
import { AllianceDirectoryRow } from "@/ui/alliances/AllianceDirectoryRow";
import { AllianceFlag } from "@/ui/alliances/AllianceFlag";
import { AllianceHeader } from "@/ui/alliances/AllianceHeader";
import { AllianceMemberRow } from "@/ui/alliances/AllianceMemberRow";
import { AlliancePolicyPicker } from "@/ui/alliances/AlliancePolicyPicker";
import { CitadelTitle } from "@/ui/alliances/CitadelTitle";
import { FlagBuilder } from "@/ui/alliances/FlagBuilder";
import { builtInAvatars } from "@/ui/avatars/builtInAvatars";
import { Button } from "@/ui/buttons/Button";
import { IconButton } from "@/ui/buttons/IconButton";
import { useSay } from "./useSay";

/**
 * Starting value of the flag state and also the base for the swatches. They spread this constant
 * rather than the state, so they stay put while the builder changes the flag.
 */
const FLAG: AllianceFlagDesign = {
  shape: "shield",
  pattern: "split",
  symbol: "pawns",
  primary: "blue",
  secondary: "teal",
  ink: "gold",
  rim: "gold",
};

const open = () => {};

export function AllianceShelf() {
  const say = useSay();
  const [flag, setFlag] = useState(FLAG);
  const [policy, setPolicy] = useState<JoinPolicy>("open");
  // Built inside the component because its texts come from say and its flag and policy from state.
  // With 12 of 50 places taken it still has room.
  const alliance: Alliance = {
    id: "1",
    name: say("شطرنج‌بازهای چهارباغ و حومه", "The chess players of Chaharbagh"),
    tag: "chaharbagh",
    flag,
    description: say(
      "عصرها شطرنج، شب‌ها باز هم شطرنج. هر کس با حوصله باشد جایش پیش ماست؛ فقط وسط بازی قطع نکن و بعد از باخت یک چای مهمان مایی.",
      "Chess in the evening, and chess again at night. Whoever is patient is welcome here; just never leave in the middle of a game.",
    ),
    memberCount: 12,
    memberCapacity: 50,
    joinPolicy: policy,
    createdAt: 1_750_000_000,
    status: "active",
    tagChangeableAt: null,
    viewer: null,
  };
  // Raises memberCount to 50, equal to the inherited memberCapacity, so no place is left. Flag and
  // join policy are inherited too and follow the state.
  const full = { ...alliance, name: say("گربه‌ها", "Cats"), tag: "pishi", memberCount: 50 };
  // Each entry holds only the fields that differ from FLAG. Symbols and colours also replace
  // FLAG's split pattern with solid. The four groups carry different sets of fields, so the JSON
  // text used as key keeps a solid entry of one group apart from a solid entry of another.
  const flags = [
    ...FLAG_SYMBOLS.map((symbol) => ({ symbol, pattern: "solid" as const })),
    ...FLAG_PATTERNS.map((pattern) => ({ pattern })),
    ...FLAG_SHAPES.map((shape) => ({ shape })),
    ...FLAG_COLORS.map((primary) => ({ primary, pattern: "solid" as const })),
  ];
  // Each part is spread after FLAG so that its fields win. In the member list the role's index
  // also picks the avatar, so builtInAvatars needs at least as many entries as ALLIANCE_ROLES, or
  // reading id throws.
  return (
    <>
      <div className="flex flex-wrap gap-1.5">
        {flags.map((part) => (
          <AllianceFlag
            key={JSON.stringify(part)}
            design={{ ...FLAG, ...part }}
            className="h-10 w-9"
          />
        ))}
      </div>
      <CitadelTitle title={say("اتحادها", "Alliances")}>
        <Button variant="reward" size="sm">
          {say("ساختن اتحاد", "Create alliance")}
        </Button>
      </CitadelTitle>
      <AllianceHeader
        alliance={alliance}
        back={<IconButton icon="arrowPrev" label={say("برگشت", "Back")} />}
        actions={<IconButton icon="more" label={say("گزینه‌ها", "Options")} />}
      />
      <AllianceHeader compact alliance={{ ...full, flag: null }} />
      <ul>
        <AllianceDirectoryRow
          alliance={alliance}
          cta={<Button size="sm">{say("پیوستن", "Join")}</Button>}
          onOpen={open}
        />
        <AllianceDirectoryRow alliance={full} onOpen={open} />
      </ul>
      <ul>
        {ALLIANCE_ROLES.map((role, index) => (
          <AllianceMemberRow
            key={role}
            current={index === 1}
            onOpen={open}
            member={{
              publicId: role,
              name: say("مهتاب و گربه بازیگوشش پنبه", "Mahtab"),
              username: "mahtab_and_her_cat",
              avatar: builtInAvatars[index]!.id,
              role,
              joinedAt: null,
            }}
          />
        ))}
      </ul>
      <ul>
        <AllianceBenefit
          slot="benefitAscent"
          icon="mountain"
          title={say("صعود گروهی", "Climb together")}
        >
          {say("ده عضو بالای اتحاد.", "Your ten highest climbers.")}
        </AllianceBenefit>
      </ul>
      <AlliancePolicyPicker
        label={say("چه کسی می‌تواند بپیوندد", "Who can join")}
        value={policy}
        onChange={setPolicy}
      />
      <FlagBuilder value={flag} onChange={setFlag} />
    </>
  );
}
