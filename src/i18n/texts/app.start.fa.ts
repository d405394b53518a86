/**
 * Supplies the name and tagline for the first Persian screens; the name stays in Latin letters
 * here too, and only the tagline is translated.
 */
export default {
  app: {
    name: "Tarnivo",
    tagline: "بازی ایرانی، هم‌بازی واقعی",
  },
};
