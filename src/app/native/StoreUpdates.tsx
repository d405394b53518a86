import { StoreUpdateNotices } from "./StoreUpdateNotices";
import { UpdateLock } from "./UpdateLock";

/** All that players hear of newer Android versions, besides settings. */
export function StoreUpdates({ onLock }: { onLock: (locked: boolean) => void }) {
  return (
    <>
      <StoreUpdateNotices />
      <UpdateLock onChange={onLock} />
    </>
  );
}
