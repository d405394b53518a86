/*
 * Lets a player move and zoom a photo inside a square stage, then hands the cropped file to the
 * parent. The file becomes an object URL, the loaded image reports its natural size, and from then
 * on pointer, keys and slider all write one wanted crop. What is drawn and cropped is a limited
 * version of it, worked out on each render. Unreadable files and failed crops both end in
 * `onInvalid`.
 */
import "./edit.css";
import { type KeyboardEvent, type PointerEvent, useEffect, useRef, useState } from "react";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { Slider } from "@/ui/controls/Slider";
import { ConfirmModal } from "@/ui/overlays/ConfirmModal";
import { Spinner } from "@/ui/surfaces/Spinner";
import { type Crop, coverScale, cropAvatar, limitCropOffset, type PhotoSize } from "./cropAvatar";

interface AvatarCropDialogProps {
  file: File;
  uploading: boolean;
  onClose: () => void;
  /** The browser can't read the file as a picture. */
  onInvalid: () => void;
  onUpload: (photo: File) => void;
}

/**
 * Stage width assumed until the observer has measured the real one.
 */
const STAGE_PX = 288;
const KEY_STEP_PX = 8;
/**
 * Offsets in stage pixels by key name. Positive values move the photo right and down, the same
 * directions as in a drag.
 */
const MOVES: Readonly<Record<string, readonly [number, number]>> = {
  ArrowUp: [0, -KEY_STEP_PX],
  ArrowDown: [0, KEY_STEP_PX],
  ArrowLeft: [-KEY_STEP_PX, 0],
  ArrowRight: [KEY_STEP_PX, 0],
};

/** Lets the player choose the square part of a photo for the portrait. */
export function AvatarCropDialog({
  file,
  uploading,
  onClose,
  onInvalid,
  onUpload,
}: AvatarCropDialogProps) {
  const { t } = useTranslation();
  const [cropping, setCropping] = useState(false);
  const busy = cropping || uploading;
  const address = useFileAddress(file);
  const image = useRef<HTMLImageElement>(null);
  // Null until the image has loaded with a width and height above zero. Until then the image is
  // hidden, a spinner shows and the controls don't respond.
  const [photo, setPhoto] = useState<PhotoSize | null>(null);
  const [stage, stageSize] = useStageSize();
  // May lie outside the allowed range, for example after a long drag; use `crop` for drawing and
  // cropping.
  const [wanted, setWanted] = useState<Crop>({ x: 0, y: 0, zoom: 1 });
  // Derived instead of stored, so a change of zoom or stage size limits the offset again without
  // an effect.
  const crop = photo ? limitCropOffset(photo, stageSize, wanted) : wanted;
  const ready = photo !== null && !busy;

  /** Position of the pointer and of the photo when dragging started. */
  const drag = useRef<{ left: number; top: number; crop: Crop } | null>(null);
  const onPointerDown = (event: PointerEvent<HTMLElement>) => {
    if (!ready) return;
    // Keeps move and up events coming to the stage when the pointer leaves it, so a drag doesn't
    // break off at the edge.
    event.currentTarget.setPointerCapture(event.pointerId);
    drag.current = { left: event.clientX, top: event.clientY, crop };
  };
  const onPointerMove = (event: PointerEvent) => {
    if (!drag.current) return;
    const { left, top, crop: from } = drag.current;
    // Adds the whole distance since the drag began, not the step since the last event. If the
    // pointer went down at 100 with the photo at 10, a pointer at 130 puts the photo at 40.
    setWanted({ ...from, x: from.x + event.clientX - left, y: from.y + event.clientY - top });
  };
  const endDrag = () => {
    drag.current = null;
  };
  const onKeyDown = (event: KeyboardEvent) => {
    const move = MOVES[event.key];
    if (!move || !ready) return;
    // Stops the arrow keys from scrolling as well. Other keys have returned by now and keep their
    // usual effect.
    event.preventDefault();
    // Starts from the limited crop, so presses against the edge don't add up and the first press
    // back moves the photo at once.
    setWanted({ ...crop, x: crop.x + move[0], y: crop.y + move[1] });
  };

  async function upload(): Promise<void> {
    if (!image.current || !ready) return;
    setCropping(true);
    // A rejected crop becomes null, so `cropping` is still reset and the failure is reported
    // through `onInvalid`.
    const cropped = await cropAvatar(image.current, stageSize, crop).catch(() => null);
    setCropping(false);
    if (cropped) onUpload(cropped);
    else onInvalid();
  }

  // The slider works in percent and the crop in factors: 150 becomes 1.5.
  const zoomBy = (percent: number) => setWanted({ ...crop, zoom: percent / 100 });
  // Stage pixels per photo pixel: the base scale for this stage times the zoom. The image is drawn
  // at its natural size times this value.
  const scale = photo ? coverScale(photo, stageSize) * crop.zoom : 1;
  return (
    <ConfirmModal
      open
      busy={busy}
      title={t("profile.cropTitle")}
      description={t("profile.cropDescription")}
      onClose={onClose}
    >
      {/* biome-ignore lint/a11y/useSemanticElements: this area isn't part of a form. */}
      <div
        ref={stage}
        role="group"
        aria-label={t("profile.cropPosition")}
        tabIndex={photo ? 0 : -1}
        className="avatar-crop-stage"
        onPointerDown={onPointerDown}
        onPointerMove={onPointerMove}
        onPointerUp={endDrag}
        onPointerCancel={endDrag}
        onKeyDown={onKeyDown}
      >
        {!photo && <Spinner />}
        {address && (
          <img
            ref={image}
            src={address}
            alt={t("profile.cropPreviewAlt")}
            draggable={false}
            hidden={!photo}
            className="avatar-crop-stage__image"
            style={
              photo
                ? {
                    width: photo.width * scale,
                    height: photo.height * scale,
                    translate: `calc(-50% + ${crop.x}px) calc(-50% + ${crop.y}px)`,
                  }
                : undefined
            }
            onLoad={({ currentTarget: { naturalWidth: width, naturalHeight: height } }) =>
              width > 0 && height > 0 ? setPhoto({ width, height }) : onInvalid()
            }
            onError={onInvalid}
          />
        )}
      </div>
      <Slider
        label={t("profile.cropZoom")}
        tone="special"
        min={100}
        max={300}
        value={Math.round(crop.zoom * 100)}
        disabled={!ready}
        onPreview={zoomBy}
        onChange={zoomBy}
      />
      <div className="ds-modal__actions">
        <Button variant="ghost" disabled={busy} onClick={onClose}>
          {t("common.cancel")}
        </Button>
        <Button variant="special" busy={busy} disabled={!photo} onClick={() => void upload()}>
          {t("profile.cropAndUpload")}
        </Button>
      </div>
    </ConfirmModal>
  );
}

/** Returns an object URL for the file while the component is mounted. */
function useFileAddress(file: File): string | null {
  // Null on the first render, as the URL is made in an effect; the dialog leaves out the image
  // until then.
  const [address, setAddress] = useState<string | null>(null);
  useEffect(() => {
    const made = URL.createObjectURL(file);
    setAddress(made);
    // An object URL keeps its file in memory until it is revoked, so this runs when the file
    // changes and on unmount.
    return () => URL.revokeObjectURL(made);
  }, [file]);
  return address;
}

/** Returns the width of the crop area. */
function useStageSize() {
  const stage = useRef<HTMLDivElement>(null);
  const [size, setSize] = useState(STAGE_PX);
  useEffect(() => {
    if (!stage.current) return;
    const observer = new ResizeObserver(([entry]) => {
      // A width of zero, as reported for an element that isn't displayed, is ignored and the last
      // usable size stays.
      const width = Math.round(entry?.contentRect.width ?? 0);
      if (width > 0) setSize(width);
    });
    observer.observe(stage.current);
    return () => observer.disconnect();
  }, []);
  return [stage, size] as const;
}
