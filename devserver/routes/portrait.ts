import { randomUUID } from "node:crypto";
import { Answer, type Call, type Platform, type RouteGroup, refuse, signedIn } from "../routeGroup";

const FULL_PX = 512;
/** Sizes of the small copies. */
const SMALL_PX = [96, 192];
const QUALITY = 88;

/**
 * Portraits that players upload. Each upload gets a new name, so that no cache shows the old one.
 */
export default function portrait(platform: Platform): RouteGroup {
  /** Keyed by file name. */
  const pictures = new Map<string, Buffer>();

  const picture = (type: string) => (call: Call) => {
    const found = pictures.get(`${call.params.name}.${type}`);
    return found ? new Answer(200, found) : refuse(404, {});
  };

  function setPortrait(call: Call, avatarUrl: string | null) {
    const session = signedIn(call);
    session.account.avatarUrl = avatarUrl;
    return platform.call(session, "GET /me/profile");
  }

  return {
    calls: {
      "POST /me/avatar": async (call) => {
        signedIn(call);
        const name = randomUUID();
        for (const [suffix, file] of await copiesOf(await imageIn(call))) {
          pictures.set(name + suffix, file);
        }
        return setPortrait(call, `/storage/avatars/${name}.jpg`);
      },
      "DELETE /me/avatar": (call) => setPortrait(call, null),
    },
    files: { "GET /avatars/:name.jpg": picture("jpg"), "GET /avatars/:name.webp": picture("webp") },
  };
}

const unreadable = () => refuse(422, { errors: { image: ["profile.errors.field"] } });

async function imageIn({ raw, headers }: Call): Promise<Buffer> {
  const type = headers["content-type"] ?? "";
  const form = await new Response(new Uint8Array(raw), { headers: { "Content-Type": type } })
    .formData()
    .catch(unreadable);
  const image = form.get("image");
  return image instanceof File ? Buffer.from(await image.arrayBuffer()) : unreadable();
}

/** The portrait in each size, with the ending of its file name. */
async function copiesOf(image: Buffer): Promise<[string, Buffer][]> {
  // Loaded only when needed, because most developers never upload a picture.
  const { default: sharp } = await import("sharp");
  const square = await sharp(image)
    .autoOrient()
    .resize(FULL_PX, FULL_PX)
    .flatten({ background: "#fff" })
    .jpeg({ quality: QUALITY })
    .toBuffer()
    .catch(unreadable);
  const small = SMALL_PX.map(async (size): Promise<[string, Buffer]> => {
    return [`-${size}.webp`, await sharp(square).resize(size, size).webp().toBuffer()];
  });
  return [[".jpg", square], ...(await Promise.all(small))];
}
