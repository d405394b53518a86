/*
 * Lays out the form controls in live, busy, disabled and error states, all fed from local state.
 * Several controls share one state value on purpose of display: changing one moves its siblings,
 * which shows that they are controlled from outside. Controls with a fixed value still receive a
 * setter, so their own display stays as written and whatever they report lands in the shared
 * state. The choice lists pair a language-neutral value with a label from say.
 */
import { useState } from "react";
import { Checkbox } from "@/ui/controls/Checkbox";
import { CodeField } from "@/ui/controls/CodeField";
import { FilePickButton } from "@/ui/controls/FilePickButton";
import { RadioGroup } from "@/ui/controls/RadioGroup";
import { SearchField } from "@/ui/controls/SearchField";
import { SegmentedControl } from "@/ui/controls/SegmentedControl";
import { SelectField } from "@/ui/controls/SelectField";
import { Slider } from "@/ui/controls/Slider";
import { TextArea } from "@/ui/controls/TextArea";
import { TextField } from "@/ui/controls/TextField";
import { Toggle } from "@/ui/controls/Toggle";
import { toneClasses } from "@/ui/foundations/tones";
import { Icon } from "@/ui/icons/Icon";
import { PageSection } from "@/ui/surfaces/PageSection";
import { TONES } from "./LooksShelf";
import { useSay } from "./useSay";

export function ControlsShelf() {
  const say = useSay();
  // Drives the first two toggles and the first two checkboxes. One of each pair shows the inverse,
  // so its handler ignores the reported value and flips the state itself; passing setOn there
  // would store the opposite of what was meant.
  const [on, setOn] = useState(true);
  // Shared by the three segmented controls. The third adds "turn" and "none" to the list, and
  // picking one of those hands the other two a value that is not among their options.
  const [speed, setSpeed] = useState("normal");
  // Holds the name of a tone, and matches a radio option only while it is one of TONES.
  const [tone, setTone] = useState<string>("info");
  // Moves the first slider only; the disabled one is fixed at 30.
  const [volume, setVolume] = useState(60);
  // One string behind both the display name and the text area, so typing in either fills the
  // other, with counters set against limits of 20 and 140. The e-mail and number fields have fixed
  // values and pass their changes here too.
  const [name, setName] = useState("");
  // Starts with three of the six digits, which shows a partly filled code. useState reads its
  // argument on the first render only, so a later language change does not replace these digits.
  // The second code field keeps its fixed value and reports into this state.
  const [code, setCode] = useState(say("۱۲۳", "123"));
  // The starting text is likewise taken once, in the language of the first render.
  const [query, setQuery] = useState(say("تخته", "back"));
  // The empty string is a real choice here: it is the value of the "All" option, so the province
  // list starts with that one selected. The season list is fixed at "none", which matches no
  // option and leaves its placeholder to be shown.
  const [city, setCity] = useState("");
  // Keeps the name of the chosen file, not the file itself. It is drawn inside bdi so that a name
  // in Latin letters does not disturb the order of right-to-left text around it, or the reverse.
  const [picked, setPicked] = useState("");

  // Built during render because the labels depend on the language. The values do not, so a
  // selection survives a switch of language.
  const speeds = [
    { value: "slow", label: say("آرام", "Slow") },
    { value: "normal", label: say("معمولی", "Normal") },
    { value: "fast", label: say("تند", "Fast") },
  ];
  // In the RadioGroup options the map parameter called name is a tone and hides the name state.
  // Each swatch has its tone's classes and the --ds-face background on the same element, so the
  // fill is resolved per tone.
  return (
    <>
      <PageSection title={say("کلید و انتخاب", "Switches and choices")}>
        <div className="flex flex-wrap items-center gap-2">
          <Toggle checked={on} onChange={setOn} label={say("صدا", "Sound")} />
          <Toggle checked={!on} onChange={() => setOn(!on)} label={say("بی‌صدا", "Silent")} />
          <Toggle checked busy onChange={setOn} label={say("در حال ذخیره", "Saving")} />
          <Toggle checked={false} disabled onChange={setOn} label={say("بسته", "Off")} />
          <Checkbox checked={on} onChange={setOn} label={say("قبول دارم", "I agree")} />
          <Checkbox checked={!on} size="sm" onChange={() => setOn(!on)} label={say("نه", "No")} />
          <Checkbox checked disabled onChange={setOn} label={say("اجباری", "Required")} />
        </div>
        <SegmentedControl
          value={speed}
          options={speeds}
          onChange={setSpeed}
          label={say("سرعت بازی", "Game speed")}
        />
        <SegmentedControl
          busy
          size="sm"
          tone="special"
          value={speed}
          options={speeds}
          onChange={setSpeed}
          label={say("سرعت، در حال ذخیره", "Speed, saving")}
        />
        <SegmentedControl
          value={speed}
          options={[
            ...speeds,
            { value: "turn", label: say("یک روز برای هر نوبت", "A day for each turn") },
            { value: "none", label: say("بدون محدودیت زمان", "Without a limit") },
          ]}
          onChange={setSpeed}
          label={say("زمان بازی", "Time")}
        />
        <RadioGroup
          label={say("رنگ", "Colour")}
          value={tone}
          onChange={setTone}
          className="flex flex-wrap gap-2"
          optionClassName="rounded-full p-1 aria-checked:outline-2"
          options={TONES.map((name) => ({
            value: name,
            name,
            content: (
              <span className={`${toneClasses[name]} block size-9 rounded-full bg-(--ds-face)`} />
            ),
          }))}
        />
        <Slider value={volume} onChange={setVolume} label={say("بلندی صدا", "Volume")} />
        <Slider disabled value={30} onChange={setVolume} label={say("لرزش", "Vibration")} />
      </PageSection>
      <PageSection title={say("نوشتن", "Text")}>
        <TextField
          label={say("نام نمایشی", "Display name")}
          hint={say("دیگران این نام را می‌بینند.", "Others see this name.")}
          placeholder={say("مثلاً نگار", "Nora, say")}
          value={name}
          onChange={setName}
          maxLength={20}
          counter
        />
        <TextField
          label={say("ایمیل", "E-mail")}
          error={say("این نشانی کامل نیست.", "This address is not complete.")}
          value="negar@"
          dir="ltr"
          mono
          onChange={setName}
        />
        <TextField
          disabled
          label={say("شماره", "Number")}
          value="0912"
          dir="ltr"
          onChange={setName}
        />
        <TextArea
          label={say("درباره من", "About me")}
          value={name}
          onChange={setName}
          maxLength={140}
          counter
        />
        <SearchField value={query} onChange={setQuery} label={say("جست‌وجوی بازی", "Find a game")} />
        <CodeField
          length={6}
          label={say("کد پیامک", "Code from the message")}
          value={code}
          onChange={setCode}
        />
        <CodeField
          length={6}
          ariaLabel={say("کد نادرست", "Wrong code")}
          error={say("کد درست نیست.", "That code is not right.")}
          value={say("۴۸۲۹۱۳", "482913")}
          onChange={setCode}
        />
      </PageSection>
      <PageSection title={say("انتخاب از فهرست و فایل", "Lists and files")}>
        <SelectField
          label={say("استان", "Province")}
          value={city}
          onChange={setCity}
          options={[
            { value: "", label: say("همه", "All") },
            { value: "tehran", label: say("تهران", "Tehran") },
            {
              value: "fars",
              label: say("فارس", "Fars"),
              description: say("شیراز و اطرافش", "Shiraz and around"),
            },
          ]}
        />
        <SelectField
          ariaLabel={say("فصل", "Season")}
          placeholder={say("یک فصل انتخاب کن", "Choose a season")}
          value="none"
          onChange={setCity}
          options={[{ value: "spring", label: say("بهار", "Spring") }]}
        />
        <FilePickButton
          accept="image/*"
          icon={<Icon name="camera" />}
          label={say("انتخاب عکس", "Choose a picture")}
          onPick={(file) => setPicked(file.name)}
        />
        <bdi>{picked}</bdi>
      </PageSection>
    </>
  );
}
