/*
 * Builds the invitation picture for a made-up user and shows it as the page's only image. The
 * address selects the game, language, name and portrait, and texts and language are loaded before
 * the picture is drawn.
 */
import "../../src/ui/styles/main.css";
import { catalogGames } from "../../src/catalog/games";
import type { CurrentUser } from "../../src/domain/people";
import { storyPicture } from "../../src/home/invite/storyPicture";
import { applyLanguage } from "../../src/i18n/language";
import { loadTexts } from "../../src/i18n/texts";
import { translation } from "../../src/i18n/translation";
import { gameArtwork } from "../../src/ui/artwork/gameArtwork";

/* Shows the invitation picture: `?game=hokm&lang=en&name=Sara&portrait=<address>`. */

const query = new URLSearchParams(location.search);
/**
 * Anything other than `en` gives Persian.
 */
const language = query.get("lang") === "en" ? "en" : "fa";
const id = query.get("game") ?? "chess";
const me: CurrentUser = {
  id: 1,
  publicId: "ab12cd",
  name: query.get("name") ?? (language === "en" ? "Sara" : "سارا"),
  nameChosen: true,
  avatar: "fox-coral",
  avatarUrl: query.get("portrait"),
};

await loadTexts("landing");
await applyLanguage(language);
const game = {
  id,
  title: catalogGames.get(id)!.names[language],
  icon: gameArtwork(id, "icon"),
  background: gameArtwork(id, "background"),
};
const picture = await storyPicture(translation.get(), game, me, "AB12CD");
const image = new Image();
// The alternative text tells a test whether a picture was made, even though the image is added in
// both cases.
image.alt = picture ? "invitation" : "none";
image.style.width = "100%";
if (picture) image.src = URL.createObjectURL(picture);
document.body.append(image);
