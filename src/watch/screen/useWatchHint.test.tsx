// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { expect, it } from "vitest";
import type { ToastItem } from "@/ui/toasts/toastQueue";
import { ToastContext } from "@/ui/toasts/useToast";
import { useWatchHint } from "./useWatchHint";

Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });

function Screen({ mayShow }: { mayShow: boolean }) {
  useWatchHint(mayShow);
  return null;
}

it("shows the hint once, and removes it when a sheet opens", () => {
  const toasts: ToastItem[] = [];
  const root = createRoot(document.createElement("div"));
  const push = (toast: ToastItem) => void toasts.push(toast);
  // The first `true` pushes the hint and stores the key, the next `false` runs the effect's
  // cleanup, which aborts the signal, and the second `true` finds the key already stored.
  for (const mayShow of [false, true, false, true]) {
    act(() =>
      root.render(
        <ToastContext value={push}>
          <Screen mayShow={mayShow} />
        </ToastContext>,
      ),
    );
  }
  // Arrays must match in length too, so a second hint would fail here.
  expect(toasts).toMatchObject([{ messageKey: "watch.hint", until: { aborted: true } }]);
  act(() => root.unmount());
});
