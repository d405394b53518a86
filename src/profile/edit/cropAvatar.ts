/** Position (in pixels of the crop area) and zoom of a photo. */
export interface Crop {
  x: number;
  y: number;
  /** 1: the photo just covers the square. */
  zoom: number;
}

export interface PhotoSize {
  width: number;
  height: number;
}

const OUTPUT_SIZE = 512;
const JPEG_QUALITY = 0.9;

/** Returns the scale at which a photo just covers a square. */
export function coverScale({ width, height }: PhotoSize, stage: number): number {
  return Math.max(stage / width, stage / height);
}

/** Limits the position, so that the photo covers the whole square. */
export function limitCropOffset(photo: PhotoSize, stage: number, crop: Crop): Crop {
  const scale = coverScale(photo, stage) * crop.zoom;
  const within = (offset: number, length: number) => {
    const spare = Math.max(0, (length * scale - stage) / 2);
    return Math.min(spare, Math.max(-spare, offset));
  };
  return { ...crop, x: within(crop.x, photo.width), y: within(crop.y, photo.height) };
}

/** Returns the visible square in the photo's own pixels. */
export function cropSquare(photo: PhotoSize, stage: number, wanted: Crop) {
  const { x, y, zoom } = limitCropOffset(photo, stage, wanted);
  const scale = coverScale(photo, stage) * zoom;
  const side = stage / scale;
  return {
    x: (photo.width - side) / 2 - x / scale,
    y: (photo.height - side) / 2 - y / scale,
    side,
  };
}

/**
 * Returns the square as a new picture, without the photo's metadata, such as its location. Null if
 * the browser can't create it.
 */
export async function cropAvatar(
  image: HTMLImageElement,
  stage: number,
  crop: Crop,
): Promise<File | null> {
  const photo = { width: image.naturalWidth, height: image.naturalHeight };
  const canvas = document.createElement("canvas");
  canvas.width = OUTPUT_SIZE;
  canvas.height = OUTPUT_SIZE;
  const context = canvas.getContext("2d");
  if (!context) return null;
  // JPEG has no transparency; transparent areas would become black.
  context.fillStyle = "#fff";
  context.fillRect(0, 0, OUTPUT_SIZE, OUTPUT_SIZE);
  context.imageSmoothingQuality = "high";
  const { x, y, side } = cropSquare(photo, stage, crop);
  context.drawImage(image, x, y, side, side, 0, 0, OUTPUT_SIZE, OUTPUT_SIZE);
  const blob = await new Promise<Blob | null>((resolve) =>
    canvas.toBlob(resolve, "image/jpeg", JPEG_QUALITY),
  );
  return blob && new File([blob], "avatar.jpg", { type: "image/jpeg", lastModified: Date.now() });
}
