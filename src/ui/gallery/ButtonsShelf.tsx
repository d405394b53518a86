/*
 * Shows the button family in its variants, sizes and states, from plain and tone buttons to icon
 * buttons and pressable surfaces. The first row is built from TONES, so it follows the tone table
 * instead of a list kept by hand. The only state counts long presses; the click handlers here all
 * share one empty function, which is exported for use by another shelf.
 */
import { useState } from "react";
import { Button } from "@/ui/buttons/Button";
import { IconButton } from "@/ui/buttons/IconButton";
import { Pressable } from "@/ui/buttons/Pressable";
import { ToneButton } from "@/ui/buttons/ToneButton";
import { Icon } from "@/ui/icons/Icon";
import { PageSection } from "@/ui/surfaces/PageSection";
import { TONES } from "./LooksShelf";
import { useSay } from "./useSay";

export function ButtonsShelf() {
  const say = useSay();
  // Counts how often onHold has fired and is drawn as that many dots, so two holds give two dots.
  // At 0 repeat returns an empty string, and the count is lost when the shelf unmounts.
  const [held, setHeld] = useState(0);
  // Kept in a variable because the whole row of tones and three of the tone buttons carry the same
  // word.
  const play = say("بازی کن", "Play");
  // TONES supplies variant names directly, so each tone must also be a valid Button variant. The
  // last Pressable gets neither onClick nor onHold, which is the case its text describes.
  return (
    <>
      <PageSection title={say("دکمه‌ها", "Buttons")}>
        <div className="flex flex-wrap gap-3">
          {TONES.map((tone) => (
            <Button key={tone} variant={tone}>
              {play}
            </Button>
          ))}
          <Button variant="ghost">{say("بعداً", "Later")}</Button>
        </div>
        <div className="flex flex-wrap items-center gap-3">
          <Button size="sm">{say("کوچک", "Small")}</Button>
          <Button size="md">{say("معمولی", "Medium")}</Button>
          <Button size="lg">{say("بزرگ", "Large")}</Button>
        </div>
        <Button block icon={<Icon name="dice" />}>
          {say("شروع بازی سریع", "Start a quick game")}
        </Button>
        <Button block busy busyLabel={say("در حال اتصال", "Connecting")}>
          {say("در حال اتصال…", "Connecting…")}
        </Button>
        <Button block disabled>
          {say("فعلاً بسته است", "Closed for now")}
        </Button>
        <div className="flex flex-wrap gap-3">
          <ToneButton>{play}</ToneButton>
          <ToneButton tone="secondary">{play}</ToneButton>
          <ToneButton tone="ghost">{play}</ToneButton>
          <ToneButton tone="danger">{say("تسلیم", "Resign")}</ToneButton>
        </div>
      </PageSection>
      <PageSection title={say("دکمه‌های تصویری", "Icon buttons")}>
        <div className="flex flex-wrap gap-3">
          <IconButton icon="bell" label={say("اعلان‌ها", "Notifications")} onClick={ignore} />
          <IconButton icon="chat" badge={7} label={say("گفت‌وگو", "Chat")} onClick={ignore} />
          <IconButton icon="mail" badge={150} label={say("پیام‌ها", "Messages")} onClick={ignore} />
          <IconButton icon="volume" pressed label={say("صدا", "Sound")} onClick={ignore} />
          <IconButton icon="send" label={say("فرستادن", "Send")} onClick={ignore} />
          <IconButton icon="lock" disabled label={say("قفل", "Locked")} onClick={ignore} />
        </div>
      </PageSection>
      <PageSection title={say("سطح‌های فشردنی", "Pressables")}>
        <Pressable
          className="ds-card w-full p-ds-panel"
          onClick={ignore}
          onHold={() => setHeld(held + 1)}
        >
          {say("بزن یا نگه دار", "Press or hold")} {"•".repeat(held)}
        </Pressable>
        <Pressable className="ds-card w-full p-ds-panel">
          {say("بدون کار، پس غیرفعال", "Nothing to do, so disabled")}
        </Pressable>
      </PageSection>
    </>
  );
}

/**
 * Being a function declaration it is hoisted, so the component above can refer to it. LobbyShelf
 * imports it as well.
 */
export function ignore() {}
