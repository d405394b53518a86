import "./table.css";
import { type ReactNode, useContext } from "react";
import { createPortal } from "react-dom";
import { TopbarNoticeContext } from "./topbarSlot";

/** A short notice about the game; on a fitted stage it shows in the bar at the top. */
export function TopbarNotice({ children, hidden }: { children: ReactNode; hidden?: boolean }) {
  const slot = useContext(TopbarNoticeContext);
  const notice = (
    <div className="game-topbar__notice" hidden={hidden}>
      {children}
    </div>
  );
  if (!slot) return notice;
  return slot.target && createPortal(notice, slot.target);
}
