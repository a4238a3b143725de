import { TableReader } from '../tables/TableReader.ts';

export const MusicName = {
  noBattleMusic: 'noBattleMusic',
  battleMusic: 'battleMusic',
  clickMusic: 'clickMusic',
  victoryMusic: 'victoryMusic',
  failedMusic: 'failedMusic',
  gunMusic: 'gunMusic',
} as const;
export type MusicName = keyof typeof MusicName;

/** Where the settings keep the volumes: texts from 0 to 100. */
export const SoundStorageKey = { SOUND_VALUE_KEY: 'soundValueKey', MUSIC_VALUE_KEY: 'musicValueKey' } as const;

export const SoundConfig = {
  /** The resource of a music or an effect; an empty text where there is none. */
  getMusic: (name: MusicName): string => TableReader.getInit('sound_init')[name],

  /** The volume until the player sets one, from 0 to 100. */
  getVolume: (name: 'music' | 'Soundeffects'): number => Number(TableReader.getInit('sound_init')[name]),
};
