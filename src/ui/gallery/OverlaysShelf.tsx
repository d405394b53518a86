/*
 * Opens the kit's overlays from a row of buttons and shows its toasts below them. A single list of
 * layer names in OverlaysShelf decides what is open: show adds a name, hide removes it, and layer
 * turns a name into the open and onClose props that the sheets, the drawer and the confirm modal
 * share. The name "working" has no layer of its own and stands for a running task. Toasts stay
 * outside this list; they go through pushToast or are drawn in place.
 */
import { useState } from "react";
import { Button } from "@/ui/buttons/Button";
import { TextField } from "@/ui/controls/TextField";
import { countTo } from "@/ui/foundations/countTo";
import { Icon } from "@/ui/icons/Icon";
import { ActionRow } from "@/ui/navigation/ActionRow";
import { ActionSheet } from "@/ui/navigation/ActionSheet";
import { ConfirmModal } from "@/ui/overlays/ConfirmModal";
import { FullScreenGate } from "@/ui/overlays/FullScreenGate";
import { Sheet } from "@/ui/overlays/Sheet";
import { SideDrawer } from "@/ui/overlays/SideDrawer";
import { PageSection } from "@/ui/surfaces/PageSection";
import { CopyCode } from "@/ui/toasts/CopyCode";
import { PlayerCodeChip } from "@/ui/toasts/PlayerCodeChip";
import { Toast } from "@/ui/toasts/Toast";
import { useToast } from "@/ui/toasts/useToast";
import { ignore } from "./ButtonsShelf";
import { TONES } from "./LooksShelf";
import { useSay } from "./useSay";

export function OverlaysShelf() {
  const say = useSay();
  const pushToast = useToast();
  // A list rather than one name, because layers can be stacked: opening the inner sheet from the
  // first gives ["sheet", "inner"], and both stay open. The element type is needed, since a bare
  // empty array would be inferred as never[] and accept no names.
  const [open, setOpen] = useState<string[]>([]);
  // Kept here and not inside the sheet, so a typed message does not depend on whether the sheet's
  // content stays mounted while closed.
  const [text, setText] = useState("");
  // Returns a handler instead of acting at once, so it can be passed straight to onClick; code
  // that wants the effect immediately must call the result too. The updater form works from the
  // latest list, so names added in quick succession are not lost. A name may end up in the list
  // twice.
  const show = (name: string) => () => setOpen((names) => [...names, name]);
  // Removes all copies of the name, so one close is enough even after a double opening: ["sheet",
  // "sheet"] becomes []. Hiding a name that is not in the list changes nothing visible.
  const hide = (name: string) => () => setOpen((names) => names.filter((other) => other !== name));
  // Spread into an overlay, this ties its open and onClose props to the same name, so they cannot
  // disagree. The name must match the one given to show, because a misspelt string compiles but
  // never opens the layer.
  const layer = (name: string) => ({ open: open.includes(name), onClose: hide(name) });

  // The gate is mounted only while its name is in the list, unlike the other layers, which are
  // rendered throughout and told their state through open. The sheet "gated" sits inside the gate,
  // so it cannot appear without it.
  return (
    <>
      <PageSection title={say("لایه‌ها", "Layers")}>
        <div className="flex flex-wrap gap-3">
          <Button data-testid="open-sheet" onClick={show("sheet")}>
            {say("برگه", "Sheet")}
          </Button>
          <Button variant="special" onClick={show("actions")}>
            {say("برگه کارها", "Action sheet")}
          </Button>
          <Button variant="reward" data-testid="open-footer" onClick={show("footer")}>
            {say("برگه بلند", "Long sheet")}
          </Button>
          <Button variant="info" data-testid="open-drawer" onClick={show("drawer")}>
            {say("کشو", "Drawer")}
          </Button>
          <Button variant="danger" data-testid="open-confirm" onClick={show("confirm")}>
            {say("پرسش", "Question")}
          </Button>
          <Button variant="neutral" data-testid="open-gate" onClick={show("gate")}>
            {say("پرده", "Gate")}
          </Button>
        </div>
        <Sheet
          {...layer("sheet")}
          fitKeyboard
          title={say("دعوت به میز", "Invite to the table")}
          description={say("کد را برای دوستت بفرست.", "Send the code to your friend.")}
        >
          <TextField label={say("پیام", "Message")} value={text} onChange={setText} />
          <Button data-testid="open-inner" onClick={show("inner")}>
            {say("یک برگه دیگر", "One more sheet")}
          </Button>
          <Sheet {...layer("inner")} title={say("برگه دوم", "Second sheet")}>
            <p>{say("اول این بسته می‌شود.", "This one closes first.")}</p>
          </Sheet>
        </Sheet>
        <Sheet
          {...layer("footer")}
          busy={open.includes("working")}
          title={say("انتخاب هم‌بازی", "Choose who plays")}
          footer={
            <Button
              data-testid="invite"
              busy={open.includes("working")}
              onClick={() => {
                // The second pair of parentheses runs the handler that show returns; without it
                // nothing would happen. The list goes from ["footer"] to ["footer", "working"],
                // which makes both the sheet and its button busy while the sheet stays open.
                show("working")();
                // Plays the end of a request after 1.5 seconds. Emptying the list ends the busy
                // state and closes the sheet in one update; it also closes whatever else is open
                // at that moment.
                setTimeout(() => setOpen([]), 1500);
              }}
            >
              {say("دعوت", "Invite")}
            </Button>
          }
        >
          {countTo(12).map((row) => (
            <p key={row} className="p-ds-row">
              {say("نگار", "Nora")}
            </p>
          ))}
        </Sheet>
        <ActionSheet {...layer("actions")} title={say("نگار", "Nora")}>
          <ActionRow
            icon={<Icon name="chat" />}
            label={say("پیام بده", "Write")}
            onClick={ignore}
          />
          <ActionRow
            tone="danger"
            icon={<Icon name="block" />}
            label={say("مسدود کن", "Block")}
            onClick={ignore}
          />
        </ActionSheet>
        <SideDrawer {...layer("drawer")} title={say("گفت‌وگو", "Chat")}>
          <p className="p-ds-panel">
            {say("از لبه چپ می‌آید، در هر دو زبان.", "Comes from the left in both languages.")}
          </p>
        </SideDrawer>
        <ConfirmModal
          {...layer("confirm")}
          busy={open.includes("working")}
          title={say("بازی را ترک می‌کنی؟", "Leave the game?")}
          description={say("این دست باخت حساب می‌شود.", "This game will count as lost.")}
          confirmLabel={say("ترک بازی", "Leave")}
          onConfirm={() => {
            // Uses the same "working" name as the invite button, so the modal stays open and turns
            // busy: ["confirm"] becomes ["confirm", "working"]. No game is left here; the list is
            // the only thing that changes.
            show("working")();
            // Clears "confirm" and "working" together, so the modal is not seen idle again before
            // it closes.
            setTimeout(() => setOpen([]), 1500);
          }}
        />
        {open.includes("gate") && (
          <FullScreenGate label={say("پرده", "Gate")}>
            <div className="flex flex-col items-start gap-ds-row p-ds-gutter">
              <p>{say("این پرده با برگشت بسته نمی‌شود.", "Back does not close this gate.")}</p>
              <Button onClick={show("gated")}>{say("برگه روی پرده", "Sheet above it")}</Button>
              <Button variant="neutral" data-testid="close-gate" onClick={hide("gate")}>
                {say("برداشتن پرده", "Take it away")}
              </Button>
              <Sheet {...layer("gated")} title={say("روی پرده", "Above the gate")} />
            </div>
          </FullScreenGate>
        )}
      </PageSection>
      <PageSection title={say("پیام‌های کوتاه", "Toasts")}>
        <div className="flex flex-wrap gap-3">
          {TONES.map((tone) => (
            <Button
              key={tone}
              size="sm"
              variant={tone}
              data-testid={`toast-${tone}`}
              onClick={() =>
                pushToast({
                  tone,
                  icon: "share",
                  message: say("دعوت فرستاده شد", "Invitation sent"),
                })
              }
            >
              {say("پیام", "Toast")}
            </Button>
          ))}
        </div>
        <Toast icon="warning" onRetry={ignore} onDismiss={ignore}>
          {say("پیام نرسید", "The message did not arrive")}
        </Toast>
        <Toast icon="info" tone="info">
          {say("این فصل فردا تمام می‌شود.", "This season ends tomorrow.")}
        </Toast>
        <div className="flex flex-wrap items-center gap-3">
          <PlayerCodeChip code="tr-4k9x" />
          <CopyCode code="TABLE-7">TABLE-7</CopyCode>
        </div>
      </PageSection>
    </>
  );
}
