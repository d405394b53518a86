/** What of a photo the square shows: it is moved by so many pixels of the stage, and enlarged. */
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

/** The scale at which a photo just covers a square stage. */
export function coverScale({ width, height }: PhotoSize, stage: number): number {
  return Math.max(stage / width, stage / height);
}

/** The nearest place at which the photo still covers the whole stage. */
export function limitCropOffset(photo: PhotoSize, stage: number, crop: Crop): Crop {
  const scale = coverScale(photo, stage) * crop.zoom;
  const within = (offset: number, length: number) => {
    const spare = Math.max(0, (length * scale - stage) / 2);
    return Math.min(spare, Math.max(-spare, offset));
  };
  return { ...crop, x: within(crop.x, photo.width), y: within(crop.y, photo.height) };
}

/** The square of the photo, in its own pixels, that the stage shows. */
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
 * The square as a new picture: upright as the browser shows the photo, and without what the camera
 * wrote into the file, such as the place. Null when the browser cannot make one.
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
  // JPEG knows no transparency: what is open would turn black.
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
