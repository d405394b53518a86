import { useStore } from "@/core/useStore";
import { type Translation, translation } from "./translation";

/** What the screens say, in the language of the player: `const { t } = useTranslation()`. */
export function useTranslation(): Translation {
  return useStore(translation);
}
