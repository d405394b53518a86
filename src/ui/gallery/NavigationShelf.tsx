/*
 * Draws the kit's navigation parts in five sections: tabs, a bottom bar, rows, a single choice and
 * backdrop patterns. Four pieces of state in NavigationShelf drive the tabs, the bar, the sound
 * toggle and the choice; a value goes down as a prop and its setter goes along as the change
 * handler. The rows with an onClick all get the shared ignore handler, so pressing them leaves
 * this state alone. Texts are picked from Persian and English pairs during rendering.
 */
import { useState } from "react";
import { Toggle } from "@/ui/controls/Toggle";
import { Icon } from "@/ui/icons/Icon";
import { ActionRow } from "@/ui/navigation/ActionRow";
import { ChoiceRows } from "@/ui/navigation/ChoiceRows";
import { Collapsible } from "@/ui/navigation/Collapsible";
import { GroupHeading } from "@/ui/navigation/GroupHeading";
import { NavBar } from "@/ui/navigation/NavBar";
import { NavIcon } from "@/ui/navigation/NavIcon";
import { NavRow } from "@/ui/navigation/NavRow";
import { ScreenPattern } from "@/ui/navigation/ScreenPattern";
import { SettingRow } from "@/ui/navigation/SettingRow";
import { Tabs } from "@/ui/navigation/Tabs";
import { tabId, tabPanelId } from "@/ui/navigation/tabIds";
import { Badge } from "@/ui/surfaces/Badge";
import { CardList } from "@/ui/surfaces/CardList";
import { PageSection } from "@/ui/surfaces/PageSection";
import { ignore } from "./ButtonsShelf";
import { useSay } from "./useSay";

export function NavigationShelf() {
  // The hook runs once per render and hands back a plain function, so say may be called inside
  // loops and nested option lists, where a hook may not. Persian comes first and English second;
  // both are strings, so swapping them would still compile.
  const say = useSay();
  // Holds the value of the chosen tab, not its index. It has to equal one of the values in tabs: a
  // panel shows when its value matches, so an unknown string would leave all three panels hidden.
  const [tab, setTab] = useState("games");
  // Goes to the bar as its value and is compared again for the icons. With "play", the dice icon
  // gets active as true, and the home, alliance and trophy icons get false. The chat icon is given
  // no active prop, whatever the place is.
  const [place, setPlace] = useState("home");
  const [on, setOn] = useState(true);
  // Null means that nothing has been chosen yet. The type must be written out: from null alone
  // TypeScript would infer a state that holds nothing but null, and setLevel could not take "easy"
  // or "hard".
  const [level, setLevel] = useState<string | null>(null);
  // One list feeds both the Tabs control and the panels below it, so a new entry gets its tab and
  // its panel together. The value is also the React key and the input of tabId and tabPanelId, so
  // values must be unique. The badges cover no count, three digits and one digit.
  const tabs = [
    { value: "games", label: say("بازی‌ها", "Games"), icon: <Icon name="games" size="sm" /> },
    { value: "friends", label: say("دوستان", "Friends"), badge: 150 },
    { value: "news", label: say("خبرها", "News"), badge: 3 },
  ];
  // Panels of unchosen tabs stay in the document and are merely hidden, so the ids from tabPanelId
  // exist for all three. With tab at "friends", hidden is false for that panel and true for
  // "games" and "news". Further down, labelledBy and the paragraph's id are both "bot-level" and
  // must change together. The backdrop kinds need "as const", or kind would widen to a plain
  // string.
  return (
    <>
      <PageSection title={say("زبانه‌ها", "Tabs")}>
        <Tabs value={tab} tabs={tabs} onChange={setTab} label={say("بخش‌ها", "Parts")} />
        {tabs.map(({ value, label }) => (
          <div
            key={value}
            id={tabPanelId(value)}
            role="tabpanel"
            aria-labelledby={tabId(value)}
            hidden={value !== tab}
          >
            {label}
          </div>
        ))}
      </PageSection>
      <PageSection title={say("نوار پایین", "Navigation bar")}>
        <NavBar
          className="ds-navbar-static"
          label={say("بخش‌های اصلی", "Main sections")}
          value={place}
          onNavigate={setPlace}
          destinations={[
            {
              value: "home",
              label: say("خانه", "Home"),
              icon: <NavIcon name="home" active={place === "home"} />,
            },
            {
              value: "play",
              label: say("بازی", "Play"),
              icon: <NavIcon name="dice" active={place === "play"} />,
              badge: 9,
            },
            {
              value: "chat",
              label: say("گفت‌وگو", "Chat"),
              icon: <NavIcon name="chat" />,
              badge: 10,
              expanded: false,
            },
            {
              value: "alliance",
              label: say("اتحاد", "Alliance"),
              icon: <NavIcon name="alliance" active={place === "alliance"} />,
            },
            {
              value: "ranks",
              label: say("رتبه‌ها", "Rankings"),
              icon: <NavIcon name="trophy" active={place === "ranks"} />,
            },
          ]}
        />
      </PageSection>
      <PageSection title={say("ردیف‌ها", "Rows")}>
        <GroupHeading as="h3" icon={<Icon name="settings" size="sm" />}>
          {say("تنظیمات", "Settings")}
        </GroupHeading>
        <CardList>
          <SettingRow
            icon={<Icon name="volume" />}
            label={say("صدای بازی", "Game sounds")}
            description={say("مهره، تاس و کارت", "Pieces, dice and cards")}
            control={<Toggle checked={on} onChange={setOn} label={say("صدا", "Sound")} />}
          />
          <SettingRow
            icon={<Icon name="language" />}
            label={say("زبان", "Language")}
            control={<span className="text-ds-muted">{say("فارسی", "English")}</span>}
            onClick={ignore}
          />
          <SettingRow
            danger
            icon={<Icon name="trash" />}
            label={say("حذف حساب", "Delete account")}
            onClick={ignore}
          />
          <SettingRow disabled label={say("به‌زودی", "Soon")} onClick={ignore} />
        </CardList>
        <CardList>
          <NavRow
            icon={<Icon name="bell" />}
            label={say("اعلان‌ها", "Notifications")}
            badge={120}
            onClick={ignore}
          />
          <NavRow
            icon={<Icon name="shop" />}
            label={say("فروشگاه", "Shop")}
            description={say("قاب، نشان و رنگ نام", "Frames, banners and name colours")}
            meta={say("تازه", "New")}
            onClick={ignore}
          />
          <NavRow
            locked
            icon={<Icon name="medal" />}
            label={say("افتخارها", "Honours")}
            onClick={ignore}
          />
        </CardList>
        <NavRow
          icon={<Icon name="dice" size="xl" />}
          label={say("تخته نرد", "Backgammon")}
          name={say("تخته نرد", "Backgammon")}
          meta={say("پرطرفدار", "Popular")}
          description={say("دو نفره، با تاس", "For two, with dice")}
          cta={say("بازی", "Play")}
          compactCta
          onClick={ignore}
        />
        <NavRow
          locked
          icon={<Icon name="cards" size="xl" />}
          label={say("حکم", "Hokm")}
          cta={say("قفل", "Locked")}
          onClick={ignore}
        />
        <ActionRow
          icon={<Icon name="share" />}
          label={say("فرستادن کد", "Send the code")}
          onClick={ignore}
        />
        <ActionRow
          tone="danger"
          icon={<Icon name="block" />}
          label={say("مسدود کردن", "Block")}
          description={say("دیگر پیامی نمی‌فرستد.", "They can write to you no more.")}
          onClick={ignore}
        />
        <ActionRow
          disabled
          icon={<Icon name="flag" />}
          label={say("گزارش", "Report")}
          onClick={ignore}
        />
        <Collapsible
          icon={<Icon name="info" />}
          title={say("قانون‌ها", "Rules")}
          description={say("در یک دقیقه", "In a minute")}
        >
          {say("هر که زودتر به خانه برسد برنده است.", "Whoever comes home first wins.")}
        </Collapsible>
      </PageSection>
      <PageSection title={say("یک انتخاب", "One choice")}>
        <p id="bot-level">{say("سطح ربات", "Bot level")}</p>
        <ChoiceRows
          labelledBy="bot-level"
          value={level}
          onChange={setLevel}
          options={[
            { value: "easy", title: say("آسان", "Easy"), leading: <Icon name="bot" /> },
            {
              value: "hard",
              title: say("سخت", "Hard"),
              description: say("فکر می‌کند و گول نمی‌خورد.", "Thinks, and is not fooled."),
              badge: <Badge size="sm">{say("تازه", "New")}</Badge>,
            },
          ]}
        />
      </PageSection>
      <PageSection title={say("نقش پس‌زمینه", "Backdrop patterns")}>
        <div className="grid grid-cols-2 gap-2">
          {(["chat", "home", "shop", "honors"] as const).map((kind) => (
            <div key={kind} className="relative h-40 overflow-hidden rounded-ds-card bg-ds-surface">
              <ScreenPattern kind={kind} />
            </div>
          ))}
        </div>
      </PageSection>
    </>
  );
}
