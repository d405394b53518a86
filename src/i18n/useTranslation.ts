/*
 * Subscribes a component to the shared translation, so that it renders again when that is
 * replaced.
 */
import { useStore } from "@/core/useStore";
import { type Translation, translation } from "./translation";

/** Usage: `const { t } = useTranslation()`. */
export function useTranslation(): Translation {
  return useStore(translation);
}
