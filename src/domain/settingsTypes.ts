/** The first one is the default. */
export const SUPPORTED_LANGUAGES = ["fa", "en"] as const;
export type Language = (typeof SUPPORTED_LANGUAGES)[number];

/** `auto` explains games without being asked, `manual` only on request. */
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

/** All settings, with defaults for missing ones. */
export interface Settings {
  appearance: AppearanceSettings;
  audio: AudioSettings;
  notifications: NotificationSettings;
  privacy: { allowLiveSpectating: boolean };
  account: { protectionReminder: boolean };
}

export type SettingsGroup = keyof Settings;
export type SettingValue = boolean | number | string;

/** Settings as stored and sent. Keys may be missing, and newer versions may add others. */
export type SettingsValues = Record<string, Record<string, SettingValue>>;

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
  /** The switch that must be on for this setting to apply. */
  dependsOn?: string;
}

export interface SettingsSchemaGroup {
  group: string;
  settings: SettingDefinition[];
}

/** In the order of the settings screen. */
export type SettingsSchema = SettingsSchemaGroup[];
