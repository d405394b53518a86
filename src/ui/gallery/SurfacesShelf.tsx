/*
 * Shows the surfaces that hold content: the page heading, cards and panels, badges and ribbons,
 * progress bars, stat tiles and emblems. SurfacesShelf has no state and its samples are fixed, so
 * the output depends on the two hooks and the shared TONES list alone. One badge is drawn per
 * tone, and a tone added to that list shows up here by itself.
 */
import { useNumberFormat } from "@/i18n/useFormats";
import { Button } from "@/ui/buttons/Button";
import { Icon } from "@/ui/icons/Icon";
import { Badge } from "@/ui/surfaces/Badge";
import { Card } from "@/ui/surfaces/Card";
import { CardList } from "@/ui/surfaces/CardList";
import { MonogramEmblem } from "@/ui/surfaces/MonogramEmblem";
import { PageHeading } from "@/ui/surfaces/PageHeading";
import { PageSection } from "@/ui/surfaces/PageSection";
import { Panel } from "@/ui/surfaces/Panel";
import { PlayerPanel } from "@/ui/surfaces/PlayerPanel";
import { ProgressBar } from "@/ui/surfaces/ProgressBar";
import { Ribbon } from "@/ui/surfaces/Ribbon";
import { StateEmblem } from "@/ui/surfaces/StateEmblem";
import { StatTile } from "@/ui/surfaces/StatTile";
import { TONES } from "./LooksShelf";
import { useSay } from "./useSay";

export function SurfacesShelf() {
  const say = useSay();
  // Numbers shown as text pass through format instead of being typed into the strings, so they
  // follow the number format the hook provides. The value and max of a progress bar stay raw
  // numbers, because they are quantities and not text.
  const { format } = useNumberFormat();
  // One sentence fills the heading, the section description and three surfaces, so these can be
  // compared with equal content.
  const line = say("هر بازی یک داستان تازه است.", "Every game is a new story.");
  // The first progress bar gets 3 of 8, which is 37.5 percent, and its caption repeats both
  // numbers, so value, max and caption have to change together. The second gets 9 of 8 on purpose
  // to go past the maximum, and has no caption.
  return (
    <>
      <PageHeading
        eyebrow={say("هفته چهارم", "Week four")}
        title={say("ماموریت‌ها", "Missions")}
        description={line}
        emblem={<StateEmblem icon="target" size="sm" />}
        actions={<Button variant="ghost">{say("راهنما", "Guide")}</Button>}
      />
      <PageSection title={say("سطح‌ها", "Surfaces")} description={line}>
        <Card>{line}</Card>
        <Panel rise>{line}</Panel>
        <PlayerPanel>{line}</PlayerPanel>
        <CardList>
          <div className="p-ds-row">{say("ردیف نخست", "First row")}</div>
          <div className="p-ds-row">{say("ردیف دوم", "Second row")}</div>
        </CardList>
      </PageSection>
      <PageSection title={say("نشان‌ها", "Badges and ribbons")}>
        <div className="flex flex-wrap gap-2">
          {TONES.map((tone) => (
            <Badge key={tone} tone={tone} icon={<Icon name="medal" size="sm" />}>
              {say("تازه", "New")}
            </Badge>
          ))}
          <Badge size="sm">{format(12)}</Badge>
        </div>
        <Ribbon icon={<Icon name="trophy" />} aside={format(1250)} tone="reward">
          {say("جایزه این هفته", "This week’s reward")}
        </Ribbon>
        <Ribbon fit="hug" tone="special">
          {say("ویژه", "Special")}
        </Ribbon>
      </PageSection>
      <PageSection title={say("وضعیت", "Progress")}>
        <ProgressBar
          value={3}
          max={8}
          label={say("پیشرفت", "Progress")}
          caption={`${format(3)} / ${format(8)}`}
        />
        <ProgressBar size="sm" tone="info" value={9} max={8} label={say("پر", "Full")} />
        <div className="grid grid-cols-3 gap-2">
          <StatTile icon="trophy" value={format(48)} label={say("برد", "Wins")} />
          <StatTile icon="games" tone="info" value={format(112)} label={say("بازی", "Games")} />
          <StatTile icon="medal" tone="reward" value={format(7)} label={say("مدال", "Medals")} />
        </div>
        <div className="flex items-center gap-3">
          <MonogramEmblem fallback="TR" />
          <StateEmblem icon="party" size="sm" />
          <StateEmblem icon="gem" tone="info" />
          <StateEmblem icon="trophy" tone="reward" size="lg" />
        </div>
      </PageSection>
    </>
  );
}
