/** The languages of the product, the first being the one it starts in. */
export const SUPPORTED_LANGUAGES = ["fa", "en"] as const;
export type Language = (typeof SUPPORTED_LANGUAGES)[number];

/** How much a game explains itself: by itself, on request, or never. */
export const GUIDANCE_CHOICES = ["auto", "manual", "off"] as const;
export type Guidance = (typeof GUIDANCE_CHOICES)[number];

export interface AppearanceSettings {
  locale: Language;
  guidance: Guidance;
}

export interface AudioSettings {
  sound: boolean;
  /** 0 to 100. */
  soundVolume: number;
  music: boolean;
  /** 0 to 100. */
  musicVolume: number;
  haptics: boolean;
  botChatter: boolean;
}

export interface NotificationSettings {
  friend: boolean;
  party: boolean;
  alliance: boolean;
  platform: boolean;
  chat: boolean;
  reminders: boolean;
  push: boolean;
}

/** The player's preferences with every key present. */
export interface Settings {
  appearance: AppearanceSettings;
  audio: AudioSettings;
  notifications: NotificationSettings;
  privacy: { allowLiveSpectating: boolean };
  account: { protectionReminder: boolean };
}

export type SettingsGroup = keyof Settings;
export type SettingValue = boolean | number | string;

/** Settings as they are stored and sent: keys may be missing, and later versions may add some. */
export type SettingsValues = Record<string, Record<string, SettingValue>>;

/** A change of some settings. */
export type SettingsPatch = { [Group in SettingsGroup]?: Partial<Settings[Group]> };

export interface SettingDefinition {
  key: string;
  type: "boolean" | "range" | "choice";
  default: SettingValue;
  min?: number;
  max?: number;
  choices?: readonly string[];
  /** Shown on the first page of the settings screen. */
  quick?: boolean;
  /** The key of the switch this setting belongs under. */
  dependsOn?: string;
}

export interface SettingsSchemaGroup {
  group: string;
  settings: SettingDefinition[];
}

/** What the settings screen offers, in its order. */
export type SettingsSchema = SettingsSchemaGroup[];
